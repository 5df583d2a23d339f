/*
 * Shows the totals of a bank report in two panels: two large figures for money in and real
 * expenses, then rows that lead from the opening to the closing balance. The report's amounts are
 * shown as they come, and nothing is added up here. The sign and the colour of the net movement
 * come from two small helpers, which the monthly chart uses too, so that a net looks the same in
 * both places.
 */
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Figure, fmtAmount, InfoRow, Panel, Text, useTones } from '@/kit';

import type { BankSynthesisReport } from '../api/banks';
import { MONEY } from '../kit';

/** What came in, what was really spent, and how the balance moved. */
export function Balances({ report }: { report: BankSynthesisReport }) {
  const t = useT();
  const { tint } = useTones();
  const { count, net } = report;
  return (
    <>
      <Panel style={styles.figures}>
        <Figure
          size="large"
          label="Money in"
          value={fmtAmount(report.total_credit)}
          color={MONEY.paid}
          style={styles.figure}
        />
        <Figure
          size="large"
          label="Real expenses"
          value={fmtAmount(report.real_expense)}
          color={MONEY.owed}
          style={styles.figure}
        />
      </Panel>
      <Panel style={styles.rows}>
        <InfoRow label="Treasury movements (out)" value={fmtAmount(report.treasury_out)} />
        <InfoRow label="Total out (incl. treasury)" value={fmtAmount(report.total_debit)} />
        <InfoRow label="Opening balance" value={fmtAmount(report.opening_balance)} />
        <InfoRow label="Net movement" value={signed(net)} color={colorOf(net)} />
        <InfoRow
          label="Closing balance"
          value={
            <Text variant="headline" weight="heavy" color={tint} style={styles.closing}>
              {fmtAmount(report.closing_balance, { unit: 'FCFA' })}
            </Text>
          }
        />
        <Text variant="caption" tone="quiet" style={styles.count}>
          {`${fmtAmount(count)} ${t('transactions')}`}
        </Text>
      </Panel>
    </>
  );
}

/** As it is shown, where less than half a franc is nothing. */
const isLoss = (net: number) => Math.round(net) < 0;

/**
 * Adds a plus to what is not a loss; a loss gets no sign here and relies on `fmtAmount` for its
 * minus. A net of -0.4 rounds to zero and so gets the plus, while -0.6 rounds to -1 and doesn't.
 */
export const signed = (net: number) => `${isLoss(net) ? '' : '+'}${fmtAmount(net)}`;
/**
 * Rests on the same rounding as the sign, so the two can't disagree: -0.4 has the colour of money
 * paid, -0.6 that of money owed.
 */
export const colorOf = (net: number) => (isLoss(net) ? MONEY.owed : MONEY.paid);

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', paddingVertical: 8 },
  // Long ones stand one below the other: side by side they would read as one number.
  figure: { paddingHorizontal: 10, flexGrow: 1, flexShrink: 0, flexBasis: 'auto', maxWidth: '100%', minWidth: '50%' },
  rows: { paddingHorizontal: 12, paddingBottom: 10 },
  closing: { textAlign: 'right', fontVariant: ['tabular-nums'] },
  count: { textAlign: 'right' },
});
