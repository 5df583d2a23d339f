import { useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import type { PlaybackPoint } from '@/fleet/api/history';
import { Text, TEXT_SIZES, useTones } from '@/kit';

import { Place } from '../shared/place';
import type { TracePlayer } from '../trace/player';
import { AMBER, BLUE, GREEN, isMoving, isOn, isTooFast, RED } from './looks';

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
      accessibilityRole="button"
      accessibilityLabel={`${time}, ${spe.toFixed(0)} km/h`}
      aria-selected={isCurrent}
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
          {isOn(inp, 0) && <Chip text="ACC" color={GREEN} />}
          {isOn(inp, 2) && <Chip text="ENG" color={BLUE} />}
          {evn && evn !== 'Location report' ? (
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={LARGEST_TEXT}
              variant="note"
              weight="semibold"
              color={ink(AMBER)}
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
            color={ink(isTooFast(point) ? RED : GREEN)}
            style={styles.figure}
          >
            {spe.toFixed(0)}
          </Text>
        ) : (
          <Chip text="STOP" color={BLUE} />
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

function Chip({ text, color }: { text: string; color: string }) {
  const { ink } = useTones();
  return (
    <View style={[styles.chip, { backgroundColor: `${color}20` }]}>
      <Text maxFontSizeMultiplier={LARGEST_TEXT} variant="tiny" weight="bold" color={ink(color)}>
        {text}
      </Text>
    </View>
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
  chip: { paddingHorizontal: 5, paddingVertical: 1, borderRadius: 5 },
  event: { flexShrink: 1 },
  speed: { minWidth: 44, alignItems: 'center' },
  figure: { fontVariant: ['tabular-nums'] },
});
