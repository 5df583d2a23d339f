import { StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Answers, fmtAmount, FormField, NumberField, numberText, readNumber, Sheet, Text, useTones } from '@/kit';

import type { Month } from '../api/bonus';
import { calculatePayroll, getPayrollRecap, type PayrollEmployee, type PayrollWorks } from '../api/payroll';
import { employeeName } from '../shared/employee_name';
import { monthName } from '../shared/months';

interface SalarySheetProps {
  employee: PayrollEmployee;
  month: Month;
  onClose: () => void;
  onCalculated: () => void;
}

const AMOUNT = { min: 0, thousands: true };

/** Has the server work out one salary, with the bonus and the deductions that are given here. */
export function SalarySheet({ employee, month, onClose, onCalculated }: SalarySheetProps) {
  const t = useT();
  const { employee_id, work_amount } = employee;
  const opened = { bonus: numberText(employee.bonus || null), deductions: numberText(employee.deductions || null) };
  const { values, field, changed } = useDraft(employee_id, { ...opened, bonusNote: '', deductionsNote: '' });
  const recap = useLoad([employee_id, month.month, month.year], () => getPayrollRecap(employee_id, month));
  const { write, busy } = useWrite();

  const calculate = () => {
    const amountOf = (name: 'bonus' | 'deductions') => {
      // What was not touched goes back as it came, be it one that nobody could type.
      if (values[name] === opened[name]) return employee[name] ?? 0;
      const { value = 0, error } = readNumber(values[name], AMOUNT);
      if (error) throw new Refused(`${t('Update failed.')} ${t(error)}`);
      return value;
    };
    write(
      () =>
        calculatePayroll({
          ...{ employee_id, ...month, bonus: amountOf('bonus'), deductions: amountOf('deductions') },
          ...{ bonus_description: values.bonusNote, deductions_description: values.deductionsNote },
        }),
      {
        title: t('Payroll'),
        about: employeeName(employee, t),
        refused: 'Update failed.',
        unreachable: 'Update failed.',
        done() {
          onClose();
          onCalculated();
        },
        tell: (net) => ({ title: t('Payroll'), text: fill(t('Net salary: {0}'), fmtAmount(net)) }),
      },
    );
  };

  return (
    <Sheet
      visible
      firm={busy || changed}
      onClose={onClose}
      title={employeeName(employee, t)}
      subtitle={`${monthName(month, t)} · ${t('Works')}: ${fmtAmount(work_amount)}`}
      footer={<Answers title={t('Calculate')} loading={busy} final={busy} onPress={calculate} onCancel={onClose} />}
    >
      {recap.data && <Recap rows={recap.data} />}
      <NumberField label="Bonus" {...AMOUNT} {...field('bonus')} />
      <FormField {...field('bonusNote')} placeholder={t('Bonus description')} autoCapitalize="sentences" />
      <NumberField label="Deductions" {...AMOUNT} {...field('deductions')} />
      <FormField {...field('deductionsNote')} placeholder={t('Deductions description')} autoCapitalize="sentences" />
    </Sheet>
  );
}

const MOST_SHOWN = 6;

/** What the month's works come to, the first kinds of them. */
function Recap({ rows }: { rows: readonly PayrollWorks[] }) {
  const { colors } = useTones();
  if (!rows.length) return null;
  return (
    <View style={[styles.recap, { borderColor: colors.divider }]}>
      {rows.slice(0, MOST_SHOWN).map(({ typename, count, total }, position) => (
        <View key={position} style={[styles.row, position > 0 && styles.next, { borderTopColor: colors.divider }]}>
          <Text numberOfLines={1} variant="small" style={styles.name}>
            {typename}
          </Text>
          <Text variant="caption" tone="quiet">
            ×{count}
          </Text>
          <Text variant="small" weight="semibold" style={styles.amount}>
            {fmtAmount(total)}
          </Text>
        </View>
      ))}
      {rows.length > MOST_SHOWN && (
        <Text variant="caption" tone="quiet" style={styles.more}>
          +{rows.length - MOST_SHOWN}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  recap: { borderWidth: 1, borderRadius: 10, paddingHorizontal: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 34 },
  next: { borderTopWidth: StyleSheet.hairlineWidth },
  name: { flex: 1 },
  amount: { minWidth: 72, textAlign: 'right', fontVariant: ['tabular-nums'] },
  more: { textAlign: 'center', paddingBottom: 8 },
});
