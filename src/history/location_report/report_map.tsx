import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import type { PlaybackPoint } from '@/fleet/api/history';
import { placeOf } from '@/fleet/shared/place';
import { Text } from '@/kit/look/text';
import { MapView, Marker, Polyline } from '@/platform/map';
import type { MapHandle } from '@/platform/map/types';

import { HISTORY_COLORS } from '../kit';
import type { TracePlayer } from '../trace/player';
import { readTrace } from '../trace/trace';
import { motionColor } from './looks';

const START = { latitude: 4.05, longitude: 9.7, latitudeDelta: 0.5, longitudeDelta: 0.5 };
const MARGINS = { top: 40, right: 40, bottom: 40, left: 40 };
const CAMERA_MOVE = 300;

interface ReportProps {
  points: readonly PlaybackPoint[];
  player: TracePlayer;
}

/** The way up to the player's point. */
export function ReportMap({ points, player }: ReportProps) {
  const t = useT();
  const { isDark } = useTheme();
  const map = useRef<MapHandle>(null);
  const { track, reached } = readTrace([], points);

  const showAll = useEffectEvent(() => {
    if (track.length > 1) map.current?.fitToCoordinates(track, MARGINS, true);
  });
  const first = points[0];
  // Further pages leave the map where the user has it.
  useEffect(() => {
    if (first) showAll();
  }, [first]);
  useEffect(
    () =>
      player.index.subscribe(() => {
        const point = points[player.index.get()];
        const center = point && placeOf(point);
        // A move longer than a step would never arrive.
        const time = player.playing.get() ? Math.min(CAMERA_MOVE, player.cameraMove) : CAMERA_MOVE;
        if (center) map.current?.animateCamera({ center }, time);
      }),
    [player, points],
  );

  return (
    <View style={styles.frame}>
      <MapView
        ref={map}
        accessibilityLabel={t('Map')}
        style={StyleSheet.absoluteFill}
        initialRegion={START}
        dark={isDark}
      >
        <Way track={track} reached={reached} player={player} />
        <Current points={points} player={player} />
      </MapView>
      <Readout points={points} player={player} />
    </View>
  );
}

function Way({
  track,
  reached,
  player,
}: Pick<ReturnType<typeof readTrace>, 'track' | 'reached'> & Pick<ReportProps, 'player'>) {
  const shown = reached[useStore(player.index)] ?? 0;
  return shown > 1 ? (
    <Polyline coordinates={track} shown={shown} color={HISTORY_COLORS.distance} width={3} zIndex={1} />
  ) : null;
}

function Current({ points, player }: ReportProps) {
  const point = points[useStore(player.index)];
  const place = point && placeOf(point);
  if (!place) return null;
  const color = motionColor(point);
  return (
    <Marker coordinate={place} flat rotation={point.dir} look={color} zIndex={2}>
      <Svg width={48} height={48}>
        <Path d="M24 0L30 12H18Z" fill={color} stroke={TONES.white} />
        <Circle cx={24} cy={24} r={8.5} fill={color} stroke={TONES.white} strokeWidth={3} />
      </Svg>
    </Marker>
  );
}

function Readout({ points, player }: ReportProps) {
  const point = points[useStore(player.index)];
  if (!point) return null;
  return (
    <>
      <View style={[styles.readout, styles.left]}>
        <Text
          maxFontSizeMultiplier={1.2}
          variant="figure"
          weight="black"
          color={motionColor(point)}
          style={styles.speed}
        >
          {point.spe.toFixed(0)}
        </Text>
        <Text maxFontSizeMultiplier={1.2} variant="note" style={styles.unit}>
          km/h
        </Text>
      </View>
      {point.odo ? (
        <View style={[styles.readout, styles.right]}>
          <Icon name="speedometer" size={12} color={TONES.white} />
          <Text maxFontSizeMultiplier={1.2} variant="caption" weight="semibold" tone="white" style={styles.odometer}>
            {point.odo.toFixed(1)} km
          </Text>
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  frame: { height: 200 },
  readout: {
    position: 'absolute',
    bottom: 8,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 5,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 10,
    backgroundColor: '#000000cc',
    pointerEvents: 'none',
  },
  left: { left: 8 },
  right: { right: 8 },
  speed: { fontVariant: ['tabular-nums'] },
  unit: { color: '#bbb' },
  odometer: { fontVariant: ['tabular-nums'] },
});
