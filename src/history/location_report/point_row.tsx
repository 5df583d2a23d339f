import { useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import type { PlaybackPoint } from '@/fleet/api/history';
import { STATE_COLORS } from '@/fleet/shared/colors';
import { Pill, Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import { HISTORY_COLORS } from '../kit';
import { Place } from '../shared/place';
import type { TracePlayer } from '../trace/player';
import { isMoving, isOn, isTooFast } from './looks';

/** Fixed, so that the list reaches any row without measuring those before it. */
export const ROW_HEIGHT = 64;

/** Larger text would not fit the row. */
const LARGEST_TEXT = 1.3;

interface PointRowProps {
  point: PlaybackPoint;
  position: number;
  player: TracePlayer;
}

export function PointRow({ point, position, player }: PointRowProps) {
  const { colors, quiet, tint, ink } = useTones();
  // Only the row that is left and the one that is reached are drawn again.
  const isCurrent = useSyncExternalStore(player.index.subscribe, () => player.index.get() === position);
  const { dt, loc, inp, evn, spe, lim } = point;
  const time = dt.slice(11, 19);
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={`${time}, ${spe.toFixed(0)} km/h`}
      aria-checked={isCurrent}
      onPress={() => player.drag(position)}
      style={[
        styles.row,
        { backgroundColor: isCurrent ? colors.primaryLight : colors.surface, borderBottomColor: colors.divider },
      ]}
    >
      <View style={styles.when}>
        <Text maxFontSizeMultiplier={LARGEST_TEXT} variant="note" color={isCurrent ? tint : quiet} style={styles.day}>
          {dt.slice(5, 10)}
        </Text>
        <Text
          maxFontSizeMultiplier={LARGEST_TEXT}
          variant="small"
          weight="bold"
          color={isCurrent ? tint : colors.text}
          style={styles.time}
        >
          {time}
        </Text>
      </View>
      <View style={styles.middle}>
        <Place raw={loc} style={styles.place} />
        <View style={styles.chips}>
          {isOn(inp, 0) && <Pill small title="ACC" color={TONES.green} />}
          {isOn(inp, 2) && <Pill small title="ENG" color={TONES.blue} />}
          {evn && evn !== 'Location report' ? (
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={LARGEST_TEXT}
              variant="note"
              weight="semibold"
              color={ink(TONES.amber)}
              style={styles.event}
            >
              {evn}
            </Text>
          ) : null}
        </View>
      </View>
      <View style={styles.speed}>
        {isMoving(point) ? (
          <Text
            maxFontSizeMultiplier={LARGEST_TEXT}
            variant="heading"
            weight="heavy"
            color={ink(isTooFast(point) ? HISTORY_COLORS.overLimit : STATE_COLORS.moving)}
            style={styles.figure}
          >
            {spe.toFixed(0)}
          </Text>
        ) : (
          <Pill small title="STOP" color={STATE_COLORS.stopped} />
        )}
        {isMoving(point) && lim > 0 ? (
          <Text maxFontSizeMultiplier={LARGEST_TEXT} variant="tiny" tone="quiet">
            max {lim}
          </Text>
        ) : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  when: { minWidth: 60 },
  day: { fontVariant: ['tabular-nums'] },
  time: { fontVariant: ['tabular-nums'] },
  middle: { flex: 1, minWidth: 0, gap: 4 },
  place: { fontSize: TEXT_SIZES.caption },
  chips: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  event: { flexShrink: 1 },
  speed: { minWidth: 44, alignItems: 'center' },
  figure: { fontVariant: ['tabular-nums'] },
});
