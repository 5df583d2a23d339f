/** One employee's pay for one month, of which every screen and every payslip shows a part. */
import { DAY } from '../../world/days';
import { perAccount } from '../../world/kept';
import { chance } from '../../world/random';
import type { Fleet } from '../../world/world';
import { countOf, endOf, monthAt, startOf, type Month } from './months';
import { isPaid, workersOf, type Worker } from './people';
import { itemsOf, sumOf, type Item } from './rules';
import { worksOf, type Work } from './works';

type Status = 'draft' | 'validated' | 'paid';

/** What a person decided. */
interface Decision {
  /** What the month's bonus has beyond what the rules give; below 0 for less. */
  extra: number;
  extraNote: string;
  deductions: number;
  deductionsNote: string;
  /** Nothing before the salary is first calculated. */
  status?: Status;
}

export interface Salary extends Decision {
  worker: Worker;
  month: Month;
  works: Work[];
  /** What all works come to. */
  base: number;
  items: Item[];
  bonus: number;
  net: number;
}

const decisionsOf = perAccount(() => new Map<string, Decision>());

const keyOf = (worker: Worker, month: Month) => `${worker.id} ${countOf(month)}`;

function decisionOf(fleet: Fleet, worker: Worker, month: Month, now: number): Decision {
  const decided = decisionsOf(fleet).get(keyOf(worker, month));
  if (decided) return decided;
  const count = countOf(month);
  // Advances are paid in the middle of the month.
  const hasAdvance = isPaid(worker) && chance(worker.id, count, 541) < 0.3 && startOf(month, 15) <= now;
  const age = countOf(monthAt(now)) - count;
  const isCalculated = age > 0 || worker.place % 3 === 0;
  return {
    extra: 0,
    extraNote: '',
    deductions: hasAdvance ? 10_000 + Math.floor(chance(worker.id, count, 542) * 5) * 5000 : 0,
    deductionsNote: hasAdvance ? 'Avance sur salaire' : '',
    status: !isCalculated || !isPaid(worker) ? undefined : age > 1 ? 'paid' : age === 1 ? 'validated' : 'draft',
  };
}

export function salaryOf(fleet: Fleet, worker: Worker, month: Month, now: number): Salary {
  const decision = decisionOf(fleet, worker, month, now);
  const works = worksOf(fleet, worker, month, now);
  const items = itemsOf(fleet, worker, month, now);
  if (decision.extra)
    items.push({
      rule: 'manual',
      names: ['Adjustment', 'Ajustement'],
      sublabel: decision.extraNote,
      base: 0,
      at: Math.min(now, endOf(month) - DAY),
      amount: decision.extra,
    });
  const base = works.reduce((sum, { total }) => sum + total, 0);
  const bonus = sumOf(items);
  return { ...decision, worker, month, works, base, items, bonus, net: base + bonus - decision.deductions };
}

/** Stores what was decided for a month, and gives the salary that follows; a reason when it can't be. */
export function calculate(
  fleet: Fleet,
  worker: Worker,
  month: Month,
  now: number,
  given: { bonus: number; bonusNote: string; deductions: number; deductionsNote: string },
): Salary | string {
  const before = salaryOf(fleet, worker, month, now);
  const extra = given.bonus - (before.bonus - before.extra);
  if (given.bonus < 0 || given.deductions < 0) return 'An amount cannot be below 0.';
  if (given.deductions > before.base + given.bonus) return 'The deductions exceed the salary.';
  decisionsOf(fleet).set(keyOf(worker, month), {
    extra,
    extraNote: given.bonusNote || (extra === before.extra ? before.extraNote : ''),
    deductions: given.deductions,
    deductionsNote: given.deductionsNote || (given.deductions === before.deductions ? before.deductionsNote : ''),
    status: 'draft',
  });
  return salaryOf(fleet, worker, month, now);
}

/** Who was employed in a month that has begun. */
export const employedIn = (month: Month, now: number) => (worker: Worker) =>
  startOf(month) <= Math.min(now, worker.left) && endOf(month) > worker.hired;

export const salariesOf = (fleet: Fleet, month: Month, now: number, workers = workersOf(fleet)) =>
  workers.filter(employedIn(month, now)).map((worker) => salaryOf(fleet, worker, month, now));
