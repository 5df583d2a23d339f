import { gotNoAnswer } from '@/core/server/replies';
import { readAgain } from '@/core/state/record_writes';
import { soon } from '@/core/state/soon';

import { calculatePayroll, getPayrollEmployees, type PayrollEmployee, type SalaryInput } from '../api/payroll';

export const AMOUNTS = ['bonus', 'deductions'] as const;
export type Amount = (typeof AMOUNTS)[number];

/** The amounts that the user has typed, each with the one that it replaces for him. */
export type Replaced = Partial<Record<Amount, { before: number; value: number }>>;

export type Calculated = Pick<PayrollEmployee, Amount | 'net_salary'>;

interface Change {
  name: Amount;
  /** What a colleague has entered since, and what would take its place. */
  now: number;
  value: number;
}

/**
 * Has one salary calculated. What was not typed goes as it is at this moment; `agree` is asked before a colleague's new
 * number is replaced.
 */
export async function calculateSalary(
  of: Pick<SalaryInput, 'employee_id' | 'month' | 'year'>,
  replaced: Replaced,
  notes: Record<Amount, string>,
  agree: (changes: Change[]) => Promise<void>,
): Promise<Calculated> {
  const read = async () => (await getPayrollEmployees(of)).find(({ employee_id }) => employee_id === of.employee_id);
  const now = await readAgain(read);
  const [bonus, deductions] = AMOUNTS.map((name) => replaced[name]?.value ?? now[name] ?? 0) as [number, number];
  const changes = AMOUNTS.flatMap((name) => {
    const [mine, theirs] = [replaced[name], now[name] ?? 0];
    return mine && theirs !== mine.before && theirs !== mine.value ? { name, now: theirs, value: mine.value } : [];
  });
  if (changes.length) {
    await agree(changes);
    // He may have thought about it for long: whatever else has changed by now counts, too.
    const seen = { ...replaced };
    for (const { name, now: before, value } of changes) seen[name] = { before, value };
    return calculateSalary(of, seen, notes, agree);
  }

  const isThere = (row: PayrollEmployee) => (row.bonus ?? 0) === bonus && (row.deductions ?? 0) === deductions;
  try {
    const texts = { bonus_description: notes.bonus, deductions_description: notes.deductions };
    return { bonus, deductions, net_salary: await calculatePayroll({ ...of, bonus, deductions, ...texts }) };
  } catch (failure) {
    // Only new amounts show whether it was done.
    const found = gotNoAnswer(failure) && !isThere(now) ? await soon(read()) : undefined;
    if (!found || !isThere(found)) throw failure;
    return found;
  }
}
