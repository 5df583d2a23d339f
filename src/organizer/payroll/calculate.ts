import type { Translate } from '@/core/i18n';
import { gotNoAnswer } from '@/core/server/replies';
import type { Unanswered } from '@/core/state/merging';
import { readAgain } from '@/core/state/record_writes';
import { soon } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';
import { fmtAmount } from '@/kit/values/amounts';

import { calculatePayroll, findSalary, type PayrollEmployee, type SalaryInput } from '../api/payroll';
import { monthName } from '../shared/months';
import { isSettled, salaryStatus } from './salary_status';

export const LABELS = { bonus: 'Bonus', deductions: 'Deductions' } as const;
export const AMOUNTS = ['bonus', 'deductions'] as const;
export type Amount = (typeof AMOUNTS)[number];

/** The amounts that the user has typed, each with the one that it replaces for him. */
export type Replaced = Partial<Record<Amount, { before: number; value: number }>>;

export type Calculated = Pick<PayrollEmployee, Amount | 'net_salary'>;

interface Calculation {
  of: Pick<SalaryInput, 'employee_id' | 'month' | 'year'>;
  /** His name as the list has it, where another one may be called the same. */
  employee: string;
  /** Where he stands in the month's list. */
  place: number;
  replaced: Replaced;
  notes: Record<Amount, string>;
  /** It remembers what got no answer, as long as the sheet is open. */
  sent: Unanswered;
}

/** Has one salary calculated. What was not typed goes as it is at this moment. */
export async function calculateSalary(calculation: Calculation, agree: Agree, t: Translate): Promise<Calculated> {
  const { of, place, replaced, notes, sent } = calculation;
  const read = () => findSalary(of.employee_id, of, place);
  const now = await readAgain(read);
  await agreeToReplace(now, calculation, agree, t);

  const [bonus, deductions] = AMOUNTS.map((name) => replaced[name]?.value ?? now[name] ?? 0) as [number, number];
  const isThere = (row: PayrollEmployee) => (row.bonus ?? 0) === bonus && (row.deductions ?? 0) === deductions;
  try {
    const texts = { bonus_description: notes.bonus, deductions_description: notes.deductions };
    return { bonus, deductions, net_salary: await calculatePayroll({ ...of, bonus, deductions, ...texts }) };
  } catch (failure) {
    if (!gotNoAnswer(failure)) throw failure;
    for (const name of AMOUNTS) {
      if (replaced[name]) sent.set(name, [...(sent.get(name) ?? []), replaced[name].value]);
    }
    const found = await soon(read());
    // Only what is new shows whether it was done.
    const isNew = found && (!isThere(now) || (isSettled(now.salary_status) && !isSettled(found.salary_status)));
    if (!isNew || !isThere(found)) throw failure;
    return found;
  }
}

/** One that is paid would be a draft again, and the man perhaps paid twice. A colleague's new number would be lost. */
async function agreeToReplace(now: PayrollEmployee, calculation: Calculation, agree: Agree, t: Translate) {
  const { of, employee, replaced, sent } = calculation;
  const accept = t('Calculate');
  if (isSettled(now.salary_status)) {
    const net = `${t('Net')}: ${fmtAmount(now.net_salary)} · ${t(salaryStatus(now.salary_status).label)} → ${t('draft')}`;
    const text = `${employee} · ${monthName(of, t)}\n${net}`;
    await agree({ title: accept, text, accept, danger: true });
  }
  const changes = AMOUNTS.flatMap((name) => {
    const [mine, theirs] = [replaced[name], now[name] ?? 0];
    if (!mine || [mine.before, mine.value, ...(sent.get(name) ?? [])].includes(theirs)) return [];
    return `${t(LABELS[name])}: ${fmtAmount(theirs)} → ${fmtAmount(mine.value)}`;
  });
  if (changes.length) await agree({ title: t('This has been changed meanwhile'), text: changes.join('\n'), accept });
}
