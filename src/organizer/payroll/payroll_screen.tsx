import { useState } from 'react';

import { useT, type Translate } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages, type Pages } from '@/core/state/pages';
import { atLeast, CardText, countOf, Empty, fmtAmount, IconButton, LoadedList, RecordCard, Screen } from '@/kit';

import { listSalaries, SALARY_PAGES, type PayrollEmployee } from '../api/payroll';
import { employeeName, tellApart } from '../shared/employee_name';
import { MonthBar } from '../shared/month_bar';
import { monthName, thisMonth } from '../shared/months';
import { NetPay } from '../shared/net_pay';
import { SalarySheet } from './salary_sheet';
import { salaryStatus } from './salary_status';

/** A month's salaries. */
export function PayrollScreen({ navigation }: ScreenProps<'Payroll'>) {
  const t = useT();
  const [month, setMonth] = useState(thisMonth);
  const [chosen, setChosen] = useState<PayrollEmployee>();
  const payroll = usePages(['payroll', month.month, month.year], (asked) => listSalaries(month, asked), SALARY_PAGES);
  const employees = tellApart(payroll.data ?? []);
  const place = employees.findIndex(({ employee_id }) => employee_id === chosen?.employee_id);
  const newest = employees[place] ?? chosen;
  const choose = (one: PayrollEmployee) => {
    setChosen(one);
    payroll.reloadQuietly();
  };

  return (
    <Screen
      title={t('Payroll')}
      onRefresh={payroll.reload}
      refreshing={payroll.loading}
      actions={
        <IconButton glyph="document1" size={18} label="Payslips" onPress={() => navigation.navigate('Payslips')} />
      }
      scroll={false}
      bar={<MonthBar month={month} onChange={setMonth} title={monthName(month, t)} subtitle={summaryOf(payroll, t)} />}
    >
      <LoadedList
        of={payroll}
        rows={employees}
        cards
        heavy
        keyOf={({ employee_id }) => employee_id}
        renderItem={(one) => <SalaryCard one={one} onChoose={choose} />}
        empty={<Empty title={t('No employee for this period.')} />}
        withReason
      />
      {newest && (
        <SalarySheet
          key={newest.employee_id}
          employee={newest}
          place={Math.max(0, place)}
          month={month}
          onClose={() => setChosen(undefined)}
          onCalculated={(salary) =>
            payroll.change((rows) =>
              rows.map((one) => (one.employee_id === newest.employee_id ? { ...one, ...salary } : one)),
            )
          }
          onEnded={payroll.reloadQuietly}
        />
      )}
    </Screen>
  );
}

function summaryOf(payroll: Pages<PayrollEmployee>, t: Translate) {
  const { data, hasMore } = payroll;
  if (!data) return '—';
  const employees = `${countOf(payroll)} ${t(data.length === 1 ? 'employee' : 'employees')}`;
  const net = data.reduce((sum, { net_salary }) => sum + (net_salary ?? 0), 0);
  return `${employees} · ${t('Net')}: ${atLeast(fmtAmount(net), hasMore)}`;
}

interface SalaryCardProps {
  one: PayrollEmployee;
  onChoose: (one: PayrollEmployee) => void;
}

function SalaryCard({ one, onChoose }: SalaryCardProps) {
  const t = useT();
  const { category, work_count, work_amount, bonus, deductions, net_salary, salary_status } = one;
  const { label, color } = salaryStatus(salary_status);
  const parts = [
    `${t('Works')}: ${fmtAmount(work_amount)}`,
    bonus ? `+${fmtAmount(bonus)}` : '',
    deductions ? `−${fmtAmount(deductions)}` : '',
  ];
  return (
    <RecordCard
      title={employeeName(one, t)}
      subtitle={`${t(category) || '—'} · ${work_count} ${t(work_count === 1 ? 'work' : 'works')}`}
      marks={<NetPay amount={net_salary} status={label} color={color} />}
      onPress={() => onChoose(one)}
    >
      <CardText lines={2}>{parts.filter(Boolean).join(' · ')}</CardText>
    </RecordCard>
  );
}
