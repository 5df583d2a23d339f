/** What employees earn on top of their salary by the rules of the house, as the server works it out. */
import { ask } from '@/core/server/ask';
import { api, type Fields } from '@/core/server/http';
import { integer, isRecord, number, record, rows, text } from '@/core/server/read';
import { accepted, confirmed } from '@/core/server/replies';

/** Counts from 1. */
export interface Month {
  month: number;
  year: number;
}

/** What one rule gave for the month. */
export interface BonusLine {
  /** See `shared/bonus_rules.ts`. */
  rule_type: string;
  detail: string;
  bonus_amount: number;
}

export interface EmployeeBonus {
  rows: BonusLine[];
  total: number;
}

export interface TeamMember {
  employee_id: number;
  fullname: string;
  category_name: string;
  total_bonus: number;
}

export interface BonusSummary {
  rows: TeamMember[];
  byType: { rule_type: string; total: number }[];
  grandTotal: number;
}

/** Something that earned a part of the month's bonus. */
export interface BonusItem {
  rule_type: string;
  label: string;
  sublabel: string;
  date: string;
  amount: number;
  /** What the amount was worked out from. */
  base: number;
}

export interface BonusMonth extends Month {
  total: number;
}

export interface EmployeeRevenue {
  base_salary: number;
  bonus_total: number;
  advances: number;
  net: number;
  /** The job's title. */
  poste: string;
}

const PLUG = { plug: 'PerformanceBonus', package: 'payroll' };

const askBonus = async (task: string, params: Fields) => accepted(await ask({ ...PLUG, task, ...params }));

export async function getEmployeeBonus(employee_id: number, { month, year }: Month): Promise<EmployeeBonus> {
  const reply = await askBonus('compute', { employee_id, month, year, apply: 0 });
  const lines = rows(reply).map(({ rule_type, detail, bonus_amount }) => ({
    rule_type: text(rule_type),
    detail: text(detail),
    bonus_amount: number(bonus_amount),
  }));
  return { rows: lines, total: number(record(reply).total) };
}

export async function getBonusSummary({ month, year }: Month): Promise<BonusSummary> {
  const reply = await askBonus('summary', { month, year });
  const { by_type, grand_total } = record(reply);
  const members = rows(reply).map((row) => ({
    employee_id: integer(row.employee_id),
    fullname: text(row.fullname),
    category_name: text(row.category_name),
    total_bonus: number(row.total_bonus),
  }));
  const sum = members.reduce((total, { total_bonus }) => total + total_bonus, 0);
  const byType = rows(by_type).map(({ rule_type, total }) => ({ rule_type: text(rule_type), total: number(total) }));
  return { rows: members, byType, grandTotal: grand_total === null ? sum : number(grand_total, sum) };
}

export async function getBonusItems(employee_id: number, { month, year }: Month): Promise<BonusItem[]> {
  return rows(await askBonus('items', { employee_id, month, year })).map((row) => ({
    rule_type: text(row.rule_type),
    label: text(row.label),
    sublabel: text(row.sublabel),
    date: text(row.date),
    amount: number(row.amount),
    base: number(row.base),
  }));
}

/** Month by month, both ends included. */
export async function getBonusHistory(employee_id: number, from: Month, to: Month): Promise<BonusMonth[]> {
  const range = { month_from: from.month, year_from: from.year, month_to: to.month, year_to: to.year };
  return rows(await askBonus('history', { employee_id, ...range })).map((row) => ({
    month: integer(row.month),
    year: integer(row.year),
    total: number(row.total),
  }));
}

/** Null where the server says that there is no pay to show. */
export async function getEmployeeRevenue(employee_id: number, { month, year }: Month): Promise<EmployeeRevenue | null> {
  const reply = await ask({ ...PLUG, task: 'revenue', employee_id, month, year });
  if (!isRecord(reply) || reply.success === false) return null;
  return {
    base_salary: number(reply.base_salary),
    bonus_total: number(reply.bonus_total),
    advances: number(reply.advances),
    net: number(reply.net),
    poste: text(reply.poste),
  };
}

/** Has the server work out everybody's bonus of the month again. */
export async function recomputeBonuses({ month, year }: Month) {
  const fields = { task: 'recompute_all', month, year, apply: 1 };
  const { data } = await api.post('', fields, { params: PLUG });
  const { employees_with_bonus, total } = record(confirmed(data));
  return { employees: integer(employees_with_bonus), total: number(total) };
}
