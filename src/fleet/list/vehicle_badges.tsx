import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon } from '@/core/theme/icon';
import { Fact, Text, TONES, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { FLEET_COLORS } from '../kit';
import { FEATURE_COLORS, STATE_COLORS } from '../shared/colors';
import { cameraParams, LOW_VOLTAGE } from '../shared/readings';
import { parseTagCamera } from '../shared/vehicle_tag';

const CAN = { glyph: 'mfms', color: FLEET_COLORS.canBus } as const;

interface VehicleBadgesProps {
  vehicle: VehicleRecord;
  /** In place of the colours of a vehicle that is out of reach. */
  grey?: string;
}

/** What there is to know about a vehicle at a glance; the lively ones lead to more. */
export function VehicleBadges({ vehicle, grey }: VehicleBadgesProps) {
  const { ink } = useTones();
  const { vindex, tag, odo = 0, alm = 0, maxsp = 0, spe = 0, medias = 0, medias_today: today = 0, pw = {} } = vehicle;
  const green = ink(TONES.green);
  const driven = `${Math.round(pw.dist ?? 0)} km`;
  const isFlat = pw.vbatt !== undefined && pw.vbatt < LOW_VOLTAGE;
  return (
    <View style={styles.badges}>
      {pw.dist !== undefined && pw.dist > 0 && (
        <Way label="Trace" tag={tag} reading={driven} onPress={() => navigate('TracePlayback', { vindex, tag })}>
          <Fact small bold glyph="travel_plan" tint={TONES.green} color={grey ?? TONES.green} text={driven} />
        </Way>
      )}
      {odo > 0 && <Fact small label="Odometer" tint={TONES.green} glyph="meter" text={Math.round(odo)} />}
      {pw.fuel !== undefined && pw.fuel > 0 && (
        <Fact
          small
          label="Fuel"
          tint={TONES.green}
          glyph="fuelpump"
          text={`${pw.fuel}${pw.unit || 'L'}${pw.level === undefined ? '' : ` ${pw.level}%`}`}
        />
      )}
      {pw.vbatt !== undefined && (
        <Fact
          small
          label="Battery"
          tint={TONES.green}
          glyph="battery"
          color={isFlat && !grey ? FLEET_COLORS.badReading : undefined}
          text={`${pw.vbatt.toFixed(1)}V`}
        />
      )}
      {alm > 0 && (
        <Way label="Alerts" tag={tag} reading={alm} onPress={() => navigate('VehicleAlerts', { vindex, tag })}>
          <Fact small bold glyph="warning" tint={STATE_COLORS.alerts} color={STATE_COLORS.alerts} text={alm} />
        </Way>
      )}
      {maxsp > 0 && spe > maxsp && (
        <Fact
          small
          label="Overspeed"
          glyph="speedometer"
          color={FLEET_COLORS.badReading}
          tint={FLEET_COLORS.badReading}
        />
      )}
      {vehicle.cam === 1 && (
        <Way label="Camera" tag={tag} onPress={() => navigate('VehicleCamera', cameraParams(vehicle))}>
          <Fact small glyph="camera3" tint={grey ?? FEATURE_COLORS.camera} color={grey ?? FEATURE_COLORS.camera} />
        </Way>
      )}
      {medias > 0 && (
        <Way
          label="Medias"
          tag={tag}
          reading={today}
          isLast
          onPress={() => navigate('CameraFiles', cameraParams(vehicle))}
        >
          <Icon name="images" size={24} color={today > 0 ? green : ink(TONES.blue)} />
          {today > 0 && (
            <Text variant="note" color={green}>
              {today > 99 ? '99+' : today}
            </Text>
          )}
        </Way>
      )}
      {vehicle.can ? (
        <Way
          label="CAN Bus"
          tag={tag}
          onPress={() => navigate('VehicleCAN', { vindex, tag, title: 'CAN Bus', ...CAN })}
        >
          <Fact small glyph="mfms" tint={grey ?? CAN.color} color={grey ?? CAN.color} />
        </Way>
      ) : null}
    </View>
  );
}

interface WayProps {
  label: TextKey;
  /** Tells a screen reader whose it is. */
  tag?: string;
  /** What it shows, for the same. */
  reading?: string | number;
  /** Stands at the right end of the line. */
  isLast?: boolean;
  onPress: () => void;
  children: ReactNode;
}

function Way({ label, tag, reading, isLast, onPress, children }: WayProps) {
  const name = `${useT()(label)}: ${parseTagCamera(tag).label}`;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={reading ? `${name} (${reading})` : name}
      onPress={onPress}
      style={({ pressed }) => [styles.reach, isLast && styles.last, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  badges: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 4,
    paddingHorizontal: 10,
    paddingVertical: 8,
  },
  // Reaches into the free space above and below, so that a finger finds it and the card stays low.
  reach: { minWidth: 44, height: 44, marginVertical: -6, justifyContent: 'center' },
  last: { marginLeft: 'auto', flexDirection: 'row', alignItems: 'center', gap: 3, paddingHorizontal: 6 },
  pressed: { opacity: 0.5 },
});
