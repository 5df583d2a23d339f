/*
 * Draws the pay of a month as a card: the net large on top, then salary, bonus and advances, and
 * the net again below a line. It only shows the figures it is given.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { fmtAmount, Text, useTones } from '@/kit';

import type { EmployeeRevenue } from '../api/bonus';
import { LargeAmount } from '../shared/large_amount';
import { Lines } from './rule_rows';

/** What somebody is paid for the month, and how it comes about. */
export function PayCard({ pay }: { pay: EmployeeRevenue }) {
  const t = useT();
  const { colors, tint, ink } = useTones();
  // The net is taken as it comes and not worked out from the other three, so a change to a row
  // here does not change it.
  const { base_salary, bonus_total, advances, net, poste } = pay;
  return (
    <Lines title={[t('My pay'), poste].filter(Boolean).join(' · ')}>
      <LargeAmount amount={net} color={tint} />
      <Row label={t('Base salary')} amount={base_salary} />
      <Row label={`+ ${t('Variable (bonus)')}`} amount={bonus_total} color={ink(TONES.darkGreen)} />
      {advances > 0 && <Row label={`− ${t('Advances')}`} amount={advances} color={ink(TONES.darkRed)} />}
      <View style={[styles.line, { backgroundColor: colors.divider }]} />
      <Row label={t('Net')} amount={net} color={tint} bold />
    </Lines>
  );
}

/**
 * The sign of a part stands in its label, not in the amount: advances of 5000 come as a positive
 * number under a label that begins with a minus, and without advances that row is left out.
 */
function Row({ label, amount, color, bold }: { label: string; amount: number; color?: string; bold?: boolean }) {
  return (
    <View style={styles.row}>
      <Text weight={bold ? 'bold' : undefined} style={styles.label}>
        {label}
      </Text>
      <Text weight={bold ? 'heavy' : 'semibold'} color={color} style={styles.amount}>
        {fmtAmount(amount)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 32 },
  label: { flex: 1 },
  amount: { fontVariant: ['tabular-nums'] },
  line: { height: StyleSheet.hairlineWidth, marginVertical: 4 },
});
