import { StyleSheet, View } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';

import { InnerText, Text } from '../look/text';

type LegendItem = Called & {
  color: string;
  /** How much of it there is, shown as given. */
  amount?: string;
};

/** What the colours of a chart or a ring stand for: below it, or `beside` it. */
export function Legend({ items, beside }: { items: readonly LegendItem[]; beside?: boolean }) {
  const t = useT();
  return (
    <View style={[styles.legend, beside && styles.beside]}>
      {items.map(({ color, amount, ...item }, position) => (
        <View key={position} style={styles.item}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text variant="note" tone="quiet">
            {titleOf(t, item)}
            {amount ? <InnerText weight="bold">{` ${amount}`}</InnerText> : null}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 14, rowGap: 4 },
  beside: { justifyContent: 'flex-start' },
  item: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
