/*
 * Shows what came in by each method of payment as a ring, with the net total in its middle and a
 * legend whose lines can be pressed. Both are drawn from one list, made by pairing `METHODS` with
 * the sums in `netByMethod`. The total is worked out from the overall totals and not by adding up
 * the parts.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { atLeast, SectionTitle, Text, useTones } from '@/kit';
import { Donut } from '@/kit/figures/ring';

import { CURRENCY } from '../kit';
import { METHODS } from '../shared/labels';
import { fmtCompact } from '../shared/money';
import { netReceived, type Taxes } from './figures';

/**
 * With `hasMore` set, the amounts in the middle and in the legend pass through `atLeast`.
 * `onPress` is given the `value` of a method, not its place in the list.
 */
interface ByMethodProps {
  /** Undefined while they are not known. */
  taxes: Taxes | undefined;
  /** They are no more than a part. */
  hasMore: boolean;
  /** See `METHODS`. */
  onPress: (method: number) => void;
}

/** What came in by each method of payment. */
export function ByMethod({ taxes, hasMore, onPress }: ByMethodProps) {
  const t = useT();
  const { colors } = useTones();
  // Matched by place: `sumTaxes` fills `netByMethod` in the order of `METHODS`, so the two must
  // keep the same order. While the taxes are unknown each amount is undefined; the ring then takes
  // it as 0, but the legend hands the undefined on to `fmtCompact`.
  const parts = METHODS.map((method, at) => ({ ...method, amount: taxes?.netByMethod[at] }));
  return (
    <View>
      <SectionTitle title={t('Payments by mode')} />
      <View style={styles.modes}>
        <Donut
          label="Payments by mode"
          parts={parts.map(({ amount = 0, ...part }) => ({ ...part, value: amount }))}
          size={90}
          stroke={12}
        >
          <Text maxFontSizeMultiplier={1.1} variant="tiny" weight="bold">
            {atLeast(fmtCompact(taxes && netReceived(taxes)), hasMore)}
          </Text>
          <Text maxFontSizeMultiplier={1.1} variant="micro" tone="quiet">
            {CURRENCY}
          </Text>
        </Donut>
        <View style={styles.legend}>
          {parts.map(({ value, label, color, amount }) => (
            <Pressable
              key={value}
              accessibilityRole="button"
              onPress={() => onPress(value)}
              style={({ pressed }) => [styles.mode, pressed && { backgroundColor: colors.surfaceSecondary }]}
            >
              <View style={[styles.dot, { backgroundColor: color }]} />
              <Text numberOfLines={1} variant="small" style={styles.label}>
                {t(label)}
              </Text>
              <Text variant="small" weight="bold">
                {atLeast(fmtCompact(amount), hasMore)}
              </Text>
            </Pressable>
          ))}
        </View>
      </View>
    </View>
  );
}

/**
 * The label takes the room that is left, which lines the amounts up at the right edge.
 */
const styles = StyleSheet.create({
  modes: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  legend: { flex: 1, minWidth: 0 },
  mode: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, paddingHorizontal: 6, borderRadius: 8 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  label: { flex: 1 },
});
