/*
 * Shows the inputs, outputs, fuel, place and time recorded at the player's current point. The
 * point is looked up by the player's index, and each lamp takes its state from one character of
 * `inp` or `out`. The fuel pill appears from 0 upwards, so an empty tank reads 0L while a negative
 * value hides it. The time is cut from the text itself: characters 11 to 18 of "2026-03-02
 * 06:00:07" are 06:00:07.
 */
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import type { PlaybackPoint } from '@/fleet/api/history';
import { Pill, Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import { Place } from '../shared/place';
import type { TracePlayer } from '../trace/player';
import { isOn } from './looks';

/**
 * The order matters: each name belongs to the character at the same position. An `inp` of "1010"
 * lights ACC and ENG. A text that is too short leaves the remaining lamps off.
 */
const INPUTS = ['ACC', 'IGN', 'ENG', 'AUX'];
const OUTPUTS = ['Immob', 'OUT2', 'OUT3', 'OUT4'];

/** What the tracker read at the player's point, and where that was. */
export function PointBars({ points, player }: { points: readonly PlaybackPoint[]; player: TracePlayer }) {
  const { colors, ink } = useTones();
  // Listening to the index here means that a step redraws these bars and not the whole screen.
  const point = points[useStore(player.index)];
  // There is no point before the first page has come in, nor when the index lies beyond a shorter
  // list.
  if (!point) return null;
  return (
    <View style={[styles.bars, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <View style={styles.lines}>
        <View style={styles.group}>
          {INPUTS.map((name, position) => (
            <Line key={name} name={name} color={TONES.green} active={isOn(point.inp, position)} />
          ))}
        </View>
        <View style={styles.group}>
          {OUTPUTS.map((name, position) => (
            <Line key={name} name={name} color={TONES.red} active={isOn(point.out, position)} />
          ))}
          {point.fuel >= 0 && <Pill small glyph="fuelpump" title={`${point.fuel.toFixed(0)}L`} color={TONES.amber} />}
        </View>
      </View>
      <View style={styles.place}>
        <Icon name="trips_maps" size={14} color={ink(TONES.blue)} />
        <View style={styles.where}>
          <Place raw={point.loc} style={styles.text} />
        </View>
        <Text weight="bold" style={[styles.text, styles.time]}>
          {point.dt.slice(11, 19)}
        </Text>
      </View>
    </View>
  );
}

/**
 * The label joins name and state, as in "ACC: ON", because a screen reader would otherwise get the
 * name alone and the state would be told by colour only. The "20" added to the colour is its alpha
 * in hexadecimal, 32 of 255, a faint tint.
 */
function Line({ name, color, active }: { name: string; color: string; active: boolean }) {
  const { colors, quiet, ink } = useTones();
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${name}: ${active ? 'ON' : 'OFF'}`}
      style={[styles.line, { backgroundColor: active ? `${color}20` : colors.surfaceSecondary }]}
    >
      <View style={[styles.dot, { backgroundColor: active ? color : '#4b5563' }]} />
      <Text variant="tiny" weight="semibold" color={active ? ink(color) : quiet}>
        {name}
      </Text>
    </View>
  );
}

/**
 * Digits of equal width keep the time from shifting sideways while the points run past.
 */
const styles = StyleSheet.create({
  bars: { paddingHorizontal: 8, paddingVertical: 6, gap: 6, borderBottomWidth: StyleSheet.hairlineWidth },
  lines: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  group: { flexDirection: 'row', gap: 4 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 5,
    paddingVertical: 2,
    borderRadius: 6,
  },
  dot: { width: 6, height: 6, borderRadius: 3 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  where: { flex: 1, minWidth: 0 },
  text: { fontSize: TEXT_SIZES.caption },
  time: { fontVariant: ['tabular-nums'] },
});
