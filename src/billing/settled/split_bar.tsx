import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { atLeast, fmtAmount, Legend, Text } from '@/kit';

import type { Part } from './rules';

interface SplitBarProps {
  title: TextKey;
  parts: readonly Part[];
  unit: string;
  /** The amounts will grow. */
  hasMore: boolean;
}

/** The parts of an amount as stretches of one bar. Nothing as long as they add up to nothing. */
export function SplitBar({ title, parts, unit, hasMore }: SplitBarProps) {
  const t = useT();
  const total = parts.reduce((sum, { value }) => sum + value, 0);
  if (total <= 0) return null;
  const shown = parts.filter(({ value }) => value > 0);
  return (
    <View style={styles.split}>
      <Text accessibilityRole="header" variant="tiny" weight="bold" tone="quiet" style={styles.title}>
        {unit ? `${t(title)} (${unit})` : t(title)}
      </Text>
      <View style={styles.bar}>
        {shown.map(({ label, color, value }) => (
          <View key={label} style={{ flex: value / total, backgroundColor: color }} />
        ))}
      </View>
      <Legend
        items={shown.map(({ value, ...part }) => ({
          ...part,
          amount: `${atLeast(fmtAmount(value), hasMore)} (${Math.round((value / total) * 100)}%)`,
        }))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  split: { gap: 6 },
  title: { textTransform: 'uppercase' },
  bar: { flexDirection: 'row', height: 8, borderRadius: 4, overflow: 'hidden' },
});
