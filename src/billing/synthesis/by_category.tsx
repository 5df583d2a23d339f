/*
 * Draws the spending of a bank report as two blocks, real expenses and treasury movements, each
 * left out when it has no categories. `splitCategories` does the sorting and works out colour, bar
 * length and share, and both blocks draw their lines with the same component. Expenses alone are
 * given a share, since a treasury movement is no part of the real expenses that the percentage is
 * taken of.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, fmtAmount, RateBar, Text } from '@/kit';

import type { BankSynthesisReport } from '../api/banks';
import { splitCategories, type ShownCategory } from './expense_categories';

/** What the money was spent on; apart from it what only went from one place to another. */
export function ByCategory({ report }: { report: BankSynthesisReport }) {
  const t = useT();
  const { expenses, treasury } = splitCategories(report);
  return (
    <>
      {expenses.length > 0 && (
        <Block title={t('Real expenses by category')}>
          {expenses.map((one, position) => (
            <Category key={position} one={one} share={one.share} />
          ))}
        </Block>
      )}
      {treasury.length > 0 && (
        <Block title={t('Treasury movements')}>
          <Text variant="caption" tone="quiet" style={styles.hint}>
            {t('Cash moved to banks / withdrawals — not real consumption.')}
          </Text>
          {treasury.map((one, position) => (
            <Category key={position} one={one} />
          ))}
        </Block>
      )}
    </>
  );
}

/**
 * `share` decides what the caption says: with 67 it reads "2 ops · 67%", without it "2 ops". The
 * test is for undefined, so a share that rounds to 0 is still shown.
 */
function Category({ one, share }: { one: ShownCategory; share?: number }) {
  const t = useT();
  // `length` is measured against the largest of the same block, not against the total: debits of
  // 200 and 50 give bars of 100 and 25 percent.
  const { category, color, count, debit, length } = one;
  const operations = `${fmtAmount(count)} ${t('ops')}`;
  return (
    <View style={styles.category}>
      <View style={styles.line}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text numberOfLines={1} variant="small" weight="semibold" style={styles.name}>
          {category}
        </Text>
        <Text variant="small" weight="bold" style={styles.amount}>
          {fmtAmount(debit)}
        </Text>
      </View>
      <RateBar name={category} rate={length} color={color} />
      <Text variant="caption" tone="quiet">
        {share === undefined ? operations : `${operations} · ${share}%`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: { fontStyle: 'italic' },
  category: { gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flex: 1 },
  amount: { fontVariant: ['tabular-nums'] },
});
