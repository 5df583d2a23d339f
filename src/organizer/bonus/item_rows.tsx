/*
 * Turns the items of a month into one flat list of lines and draws each of them. itemLines puts a
 * heading with the sum before the items of each kind, and ItemRow draws either sort of line. Since
 * every line is a row of its own in the list, the heading brings the top of a card and the last
 * item its bottom.
 */
import { StyleSheet, View } from 'react-native';

import { fmtAmount, Text, useTones } from '@/kit';

import type { BonusItem } from '../api/bonus';
import { Earned, RuleRow } from './rule_rows';

/** A line of the list: the heading of a kind of rule, or an item that earned a part of it. */
export type ItemLine = { rule: string; total: number } | { rule: string; item: BonusItem; isLast: boolean };

/** By kind, in the order in which the kinds first occur. */
export function itemLines(items: readonly BonusItem[]): ItemLine[] {
  // A Map keeps the order in which its keys were first set, and that is the order of the kinds on
  // the screen.
  const kinds = new Map<string, BonusItem[]>();
  for (const item of items) kinds.set(item.rule_type, [...(kinds.get(item.rule_type) ?? []), item]);
  // Works 5, manual 1, works 7 become: heading works 12, items 5 and 7, heading manual 1, item 1.
  // The 7 and the 1 are last of their kind and close their cards.
  return [...kinds].flatMap(([rule, own]) => [
    { rule, total: own.reduce((sum, { amount }) => sum + amount, 0) },
    ...own.map((item, position) => ({ rule, item, isLast: position === own.length - 1 })),
  ]);
}

export function ItemRow({ line }: { line: ItemLine }) {
  const { colors } = useTones();
  // Only a heading has a total of its own, so this also tells TypeScript which of the two shapes
  // the line has.
  const isHeading = 'total' in line;
  return (
    <View
      style={[
        styles.row,
        { backgroundColor: colors.surface, borderColor: colors.divider },
        isHeading ? styles.heading : [styles.item, line.isLast && styles.last],
      ]}
    >
      {isHeading ? <RuleRow rule={line.rule} amount={line.total} /> : <Item item={line.item} />}
    </View>
  );
}

/**
 * The base is shown only where it says more than the amount: 1000 beside an amount of 100 is, 100
 * beside 100 is not, nor is a base of 0. The date stands only behind a sublabel.
 */
function Item({ item: { label, sublabel, date, amount, base } }: { item: BonusItem }) {
  return (
    <>
      <View style={styles.texts}>
        <Text numberOfLines={1} variant="small">
          {label || '—'}
        </Text>
        {sublabel ? (
          <Text variant="caption" tone="quiet">
            {[sublabel, date].filter(Boolean).join(' · ')}
          </Text>
        ) : null}
      </View>
      <View style={styles.amounts}>
        <Earned amount={amount} />
        {base > 0 && base !== amount ? (
          <Text variant="note" tone="quiet">
            {`base ${fmtAmount(base)}`}
          </Text>
        ) : null}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: 12, paddingHorizontal: 14, borderLeftWidth: 1, borderRightWidth: 1 },
  heading: { marginTop: 12, borderTopWidth: 1, borderTopLeftRadius: 12, borderTopRightRadius: 12, paddingVertical: 4 },
  item: { flexDirection: 'row', gap: 10, paddingVertical: 8, borderTopWidth: StyleSheet.hairlineWidth },
  last: { borderBottomWidth: 1, borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  amounts: { alignItems: 'flex-end' },
});
