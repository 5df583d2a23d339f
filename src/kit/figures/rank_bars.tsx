import { StyleSheet, View } from 'react-native';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { fmtAmount } from '../values/amounts';

interface RankBarsProps {
  /** In the order in which they are shown. A value that is not known is null. */
  rows: readonly { label: string; value: number | null }[];
  color?: string;
  unit?: string;
  /** What fills a bar; the largest value when left out. */
  max?: number;
}

/** The smallest part of a bar that can be seen. */
const LEAST = 2;
/** About the width of a character of a value. */
const LETTER = 7.3;

/** A name, a bar and a value each, to see at a glance who has most. */
export function RankBars({ rows, color, unit, max }: RankBarsProps) {
  const { colors, tint } = useTones();
  const full = max ?? rows.reduce((most, { value }) => Math.max(most, value ?? 0), 1);
  const values = rows.map(({ value }) => fmtAmount(value, { decimals: [0, 1], unit }));
  // Bars compare only where all are measured on the same length.
  const minWidth = values.reduce((most, { length }) => Math.max(most, length), 0) * LETTER;
  return (
    <View style={styles.ranking}>
      {rows.map(({ label, value }, place) => {
        const shown = values[place]!;
        return (
          <View key={place} accessible role="img" accessibilityLabel={`${label}: ${shown}`} style={styles.row}>
            <Text numberOfLines={1} variant="caption" style={styles.label}>
              {label}
            </Text>
            <View style={[styles.track, { backgroundColor: colors.divider }]}>
              <View
                style={[
                  styles.bar,
                  {
                    width: `${Math.min(100, Math.max(LEAST, ((value ?? 0) / full) * 100))}%`,
                    backgroundColor: color ?? tint,
                  },
                ]}
              />
            </View>
            <Text numberOfLines={1} variant="caption" weight="bold" style={[styles.value, { minWidth }]}>
              {shown}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  ranking: { gap: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { width: 92 },
  track: { flex: 1, height: 8, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
  value: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
