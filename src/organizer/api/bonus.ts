/** What employees earn on top of their salary by the rules of the house, as the server works it out. */
import { ask } from '@/core/server/ask';
import { api, type Fields } from '@/core/server/http';
import { fields, integer, isRecord, number, record, rows, text } from '@/core/server/read';
import { accepted, answered, confirmed, inSession } from '@/core/server/replies';

/** Counts from 1. */
export interface Month {
  month: number;
  year: number;
}

/** What one rule gave for the month. */
export type BonusLine = ReturnType<typeof readLine>;
const readLine = fields({
  /** See `shared/bonus_rules.ts`. */
  rule_type: text,
  detail: text,
  bonus_amount: number,
});

export interface EmployeeBonus {
  rows: BonusLine[];
  total: number;
}

export type TeamMember = ReturnType<typeof readMember>;
const readMember = fields({ employee_id: integer, fullname: text, category_name: text, total_bonus: number });

const readTypeTotal = fields({ rule_type: text, total: number });

export interface BonusSummary {
  rows: TeamMember[];
  byType: ReturnType<typeof readTypeTotal>[];
  grandTotal: number;
}

/** Something that earned a part of the month's bonus. */
export type BonusItem = ReturnType<typeof readItem>;
const readItem = fields({
  rule_type: text,
  label: text,
  sublabel: text,
  date: text,
  amount: number,
  /** What the amount was worked out from. */
  base: number,
});

export type BonusMonth = ReturnType<typeof readMonth>;
const readMonth = fields({ month: integer, year: integer, total: number });

export type EmployeeRevenue = ReturnType<typeof readRevenue>;
const readRevenue = fields({
  base_salary: number,
  bonus_total: number,
  advances: number,
  net: number,
  /** The job's title. */
  poste: text,
});

const PLUG = { plug: 'PerformanceBonus', package: 'payroll' };

const askBonus = async (task: string, params: Fields) => accepted(answered(await ask({ ...PLUG, task, ...params })));

export async function getEmployeeBonus(employee_id: number, { month, year }: Month): Promise<EmployeeBonus> {
  const reply = await askBonus('compute', { employee_id, month, year, apply: 0 });
  return { rows: rows(reply).map(readLine), total: number(record(reply).total) };
}

export async function getBonusSummary({ month, year }: Month): Promise<BonusSummary> {
  const reply = await askBonus('summary', { month, year });
  const { by_type, grand_total } = record(reply);
  const members = rows(reply).map(readMember);
  const sum = members.reduce((total, { total_bonus }) => total + total_bonus, 0);
  return {
    rows: members,
    byType: rows(by_type).map(readTypeTotal),
    grandTotal: grand_total === null ? sum : number(grand_total, sum),
  };
}

export async function getBonusItems(employee_id: number, { month, year }: Month): Promise<BonusItem[]> {
  return rows(await askBonus('items', { employee_id, month, year })).map(readItem);
}

/** Month by month, both ends included. */
export async function getBonusHistory(employee_id: number, from: Month, to: Month): Promise<BonusMonth[]> {
  const range = { month_from: from.month, year_from: from.year, month_to: to.month, year_to: to.year };
  return rows(await askBonus('history', { employee_id, ...range })).map(readMonth);
}

/** Null where the server says that there is no pay to show. */
export async function getEmployeeRevenue(employee_id: number, { month, year }: Month): Promise<EmployeeRevenue | null> {
  const reply = inSession(await ask({ ...PLUG, task: 'revenue', employee_id, month, year }));
  return isRecord(reply) && reply.success !== false ? readRevenue(reply) : null;
}

/** Has the server work out everybody's bonus of the month again. */
export async function recomputeBonuses({ month, year }: Month) {
  const asked = { task: 'recompute_all', month, year, apply: 1 };
  const { data } = await api.post('', asked, { params: PLUG });
  const { employees_with_bonus, total } = record(confirmed(data));
  return { employees: integer(employees_with_bonus), total: number(total) };
}
