import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import {
  Answers,
  fmtAmount,
  FormField,
  NumberField,
  numberText,
  Pill,
  readChanged,
  Sheet,
  Text,
  useTones,
} from '@/kit';

import type { Month } from '../api/bonus';
import { getPayrollRecap, type PayrollEmployee, type PayrollWorks } from '../api/payroll';
import { employeeName } from '../shared/employee_name';
import { monthName } from '../shared/months';
import { AMOUNTS, calculateSalary, LABELS, type Amount, type Calculated, type Replaced } from './calculate';
import { salaryStatus } from './salary_status';

interface SalarySheetProps {
  /** As he was read last: amounts that nobody touches here follow. */
  employee: PayrollEmployee;
  /** Where he stands in the month's list. */
  place: number;
  month: Month;
  onClose: () => void;
  onCalculated: (salary: Calculated) => void;
  /** It may have been calculated without an answer. */
  onEnded: () => void;
}

const LIMITS = { min: 0, thousands: true };

/** Has the server work out one salary, with the bonus and the deductions that are given here. */
export function SalarySheet({ employee, place, month, onClose, onCalculated, onEnded }: SalarySheetProps) {
  const t = useT();
  const { employee_id, work_amount, salary_status } = employee;
  const name = employeeName(employee, t);
  const status = salaryStatus(salary_status);
  /** `before` stood in the field when the user began to type. */
  const [typed, setTyped] = useState<Partial<Record<Amount, { text: string; before: number }>>>({});
  const [notes, setNotes] = useState({ bonus: '', deductions: '' });
  const [sent] = useState(() => new Map<string, unknown[]>());
  const recap = useLoad([employee_id, month.month, month.year], () => getPayrollRecap(employee_id, month));
  const { write, busy } = useWrite();

  const field = (name: Amount) => ({
    label: LABELS[name],
    ...LIMITS,
    value: typed[name]?.text ?? numberText(employee[name] || null),
    onChange: (text: string) =>
      setTyped((last) => ({ ...last, [name]: { text, before: last[name]?.before ?? employee[name] ?? 0 } })),
  });
  const note = (name: Amount) => ({
    value: notes[name],
    onChange: (text: string) => setNotes((last) => ({ ...last, [name]: text })),
    autoCapitalize: 'sentences' as const,
  });

  const replaced = () => {
    const amounts: Replaced = {};
    for (const name of AMOUNTS) {
      const one = typed[name];
      if (!one) continue;
      const { value, error } = readChanged(one.text, one.before, LIMITS);
      if (error) throw new Refused(`${t('Update failed.')} ${t(error)}`);
      amounts[name] = { before: one.before, value };
    }
    return amounts;
  };
  const calculate = () =>
    write(
      async (agree) => {
        const of = { employee_id, ...month };
        return calculateSalary({ of, employee: name, place, replaced: replaced(), notes, sent }, agree, t);
      },
      {
        title: t('Payroll'),
        about: name,
        refused: 'Update failed.',
        ended: onEnded,
        done(salary) {
          onClose();
          onCalculated(salary);
        },
        tell: ({ net_salary }) => ({ title: t('Payroll'), text: fill(t('Net salary: {0}'), fmtAmount(net_salary)) }),
      },
    );

  return (
    <Sheet
      visible
      held={busy}
      firm={busy || Object.keys(typed).length > 0 || Boolean(notes.bonus || notes.deductions)}
      onClose={onClose}
      title={name}
      subtitle={`${monthName(month, t)} · ${t('Works')}: ${fmtAmount(work_amount)}`}
      mark={<Pill small title={t(status.label).toUpperCase()} color={status.color} />}
      footer={<Answers title={t('Calculate')} loading={busy} final={busy} onPress={calculate} onCancel={onClose} />}
    >
      {recap.data && <Recap rows={recap.data} />}
      <NumberField {...field('bonus')} />
      <FormField {...note('bonus')} placeholder={t('Bonus description')} />
      <NumberField {...field('deductions')} />
      <FormField {...note('deductions')} placeholder={t('Deductions description')} />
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
