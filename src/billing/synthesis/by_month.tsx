/*
 * Draws two bars for each month, income above expenses, with the net amount beside them and a
 * legend below. The largest single amount of the whole period sets the scale, so bars can be
 * compared across months as well as within one. Sign and colour of the net come from the helpers
 * of the balances panel.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, fmtAmount, Legend, RateBar, Text, useTones } from '@/kit';

import type { BankSynthesisReport } from '../api/banks';
import { MONEY } from '../kit';
import { colorOf, signed } from './balances';

/** About the width of a character of an amount. */
const LETTER = 7.8;

/** Income above expenses for each month, all on one scale. A single month has nothing to be compared with. */
export function ByMonth({ months }: { months: BankSynthesisReport['by_month'] }) {
  const t = useT();
  const { ink } = useTones();
  // Stands below the hooks, since React needs them called in the same order at each render.
  if (months.length < 2) return null;
  // With credits of 200 and 50 and debits of 100 and 80 this is 200, and the bars are 100, 25, 50
  // and 40 percent long. The 1 keeps the division defined when the amounts are all zero.
  const largest = Math.max(1, ...months.flatMap(({ credit, debit }) => [credit, debit]));
  // Bars compare only where all are measured on the same length.
  const minWidth = Math.max(...months.map(({ net }) => signed(net).length)) * LETTER;
  return (
    <Block title={t('Monthly evolution')}>
      {months.map(({ month, credit, debit, net }, position) => (
        <View
          key={position}
          accessible
          role="img"
          accessibilityLabel={`${month}: ${t('Money in')} ${fmtAmount(credit)}, ${t('Expenses')} ${fmtAmount(debit)}, ${signed(net)}`}
          style={styles.month}
        >
          <Text numberOfLines={2} variant="caption" tone="quiet" style={styles.label}>
            {month}
          </Text>
          <View style={styles.bars}>
            <RateBar label="Money in" rate={(credit / largest) * 100} color={MONEY.paid} />
            <RateBar label="Expenses" rate={(debit / largest) * 100} color={MONEY.owed} />
          </View>
          <Text variant="caption" weight="bold" color={ink(colorOf(net))} style={[styles.net, { minWidth }]}>
            {signed(net)}
          </Text>
        </View>
      ))}
      <Legend
        items={[
          { label: 'Money in', color: MONEY.paid },
          { label: 'Expenses', color: MONEY.owed },
        ]}
      />
    </Block>
  );
}

/**
 * The fixed width of the label and the shared `minWidth` of the net leave the bars the same room
 * in each row.
 */
const styles = StyleSheet.create({
  month: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  label: { width: 68 },
  bars: { flex: 1, gap: 3 },
  net: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
