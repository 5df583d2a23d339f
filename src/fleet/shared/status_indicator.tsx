import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Ring } from '@/kit/figures/ring';

import type { VehicleRecord } from '../api/vehicles';
import { STATE_COLORS } from './colors';
import { speedText } from './readings';
import { getSpeedColor, shouldBlink } from './speed_color';
import { isInAlarm, isOffline, statusColor } from './vehicle_status';

const SIZE = 64;
/** In a browser every list waits with its further rows for the end of an "interaction", and a loop has none. */
const IN_THE_BACKGROUND = { useNativeDriver: true, isInteraction: false };

/** The part of the ring that is drawn: the speed's share of the limit, or half for a vehicle that moves without one. */
function ringShare(speed: number, limit: number) {
  if (limit > 0) return Math.min(1, Math.max(0, speed / limit));
  return speed > 0 ? 0.5 : 0;
}

/** How fast a vehicle drives beside its limit, whether it moves, and what it needs attention for. */
export function VehicleStatusIndicator({ vehicle }: { vehicle: VehicleRecord }) {
  const { spe: speed = 0, maxsp: limit = 0, cnx, pw } = vehicle;
  const ring = getSpeedColor(speed, limit, cnx);
  const isMoving = speed > 2 && cnx === 1;
  const blinks = shouldBlink(speed, limit);
  const opacity = useLoop(blinks, 0.2, 300);
  const scale = useLoop(isMoving && !blinks, 1.08, 1200);

  return (
    <Animated.View style={[styles.indicator, { opacity, transform: [{ scale }] }]}>
      <Ring
        label="Speed"
        reading={`${speedText(speed)} km/h`}
        rate={100 * ringShare(speed, limit)}
        color={ring}
        track={`${ring}25`}
        size={SIZE}
        stroke={4}
      >
        {isOffline(vehicle) ? (
          <Icon name="signal" size={22} color={STATE_COLORS.offline} />
        ) : isMoving ? (
          <Icon name="play3" size={22} color={ring} />
        ) : (
          <Icon name="pause2" size={22} color={statusColor(vehicle)} />
        )}
      </Ring>
      {isInAlarm(vehicle) ? (
        <Corner icon="warning" color={STATE_COLORS.alarm} />
      ) : pw?.acc === 1 ? (
        <Corner icon="key" color={TONES.green} />
      ) : null}
    </Animated.View>
  );
}

function Corner({ icon, color }: { icon: GlyphName; color: string }) {
  return (
    <View style={[styles.corner, { backgroundColor: color }]}>
      <Icon name={icon} size={10} color={TONES.white} />
    </View>
  );
}

/** Goes from 1 to a value and back for as long as it runs, on the platform's own animation thread. */
function useLoop(runs: boolean, to: number, duration: number) {
  const [value] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!runs) return;
    const step = (toValue: number) =>
      Animated.timing(value, { toValue, duration, easing: Easing.inOut(Easing.ease), ...IN_THE_BACKGROUND });
    const loop = Animated.loop(Animated.sequence([step(to), step(1)]));
    loop.start();
    return () => {
      loop.stop();
      value.setValue(1);
    };
  }, [runs, value, to, duration]);
  return value;
}

const styles = StyleSheet.create({
  indicator: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  corner: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 2,
    borderColor: TONES.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
