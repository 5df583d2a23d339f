import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import type { PlaybackPoint } from '@/fleet/api/history';
import { Text, TEXT_SIZES, useTones } from '@/kit';

import { Place } from '../shared/place';
import type { TracePlayer } from '../trace/player';
import { AMBER, BLUE, GREEN, isOn, RED } from './looks';

const INPUTS = ['ACC', 'IGN', 'ENG', 'AUX'];
const OUTPUTS = ['Immob', 'OUT2', 'OUT3', 'OUT4'];

/** What the tracker read at the player's point, and where that was. */
export function PointBars({ points, player }: { points: readonly PlaybackPoint[]; player: TracePlayer }) {
  const { colors, ink } = useTones();
  const point = points[useStore(player.index)];
  if (!point) return null;
  return (
    <View style={[styles.bars, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <View style={styles.lines}>
        <View style={styles.group}>
          {INPUTS.map((name, position) => (
            <Line key={name} name={name} color={GREEN} active={isOn(point.inp, position)} />
          ))}
        </View>
        <View style={styles.group}>
          {OUTPUTS.map((name, position) => (
            <Line key={name} name={name} color={RED} active={isOn(point.out, position)} />
          ))}
          {point.fuel >= 0 && (
            <View style={[styles.line, { backgroundColor: `${AMBER}20` }]}>
              <Icon name="fuelpump" size={10} color={ink(AMBER)} />
              <Text variant="tiny" weight="semibold" color={ink(AMBER)}>
                {point.fuel.toFixed(0)}L
              </Text>
            </View>
          )}
        </View>
      </View>
      <View style={styles.place}>
        <Icon name="trips_maps" size={14} color={ink(BLUE)} />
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

function Line({ name, color, active }: { name: string; color: string; active: boolean }) {
  const { colors, quiet, ink } = useTones();
  return (
    <View
      accessible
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
