/** Salaries of a month, and the payslips for them. The server works every figure out. */
import { ask, askOnce } from '@/core/server/ask';
import { askPage } from '@/core/server/plug_ins';
import { fields, integer, isRecord, number, numberOrNull, record, rows, text } from '@/core/server/read';
import { accepted, confirmed, inSession } from '@/core/server/replies';
import { findInPages, type PageAsked } from '@/core/state/pages';

import type { Month } from './bonus';

export type PayrollEmployee = ReturnType<typeof readEmployee>;
const readEmployee = fields({
  employee_id: integer,
  fullname: text,
  category: text,
  /** How many works he did, and what they earned. */
  work_count: integer,
  /** Amounts are null where the server has none. */
  work_amount: numberOrNull,
  bonus: numberOrNull,
  deductions: numberOrNull,
  net_salary: numberOrNull,
  /** "draft", "validated", "paid", or "" when none was calculated. */
  salary_status: text,
});

/** One kind of an employee's works in a month. */
export type PayrollWorks = ReturnType<typeof readWorks>;
const readWorks = fields({ typename: text, count: integer, total: number });

export interface SalaryInput extends Month {
  employee_id: number;
  bonus: number;
  bonus_description: string;
  deductions: number;
  deductions_description: string;
}

export type Payslip = ReturnType<typeof readPayslip>;
const readPayslip = fields({
  id: integer,
  employee_id: integer,
  fullname: text,
  period_month: integer,
  period_year: integer,
  bulletin_number: text,
  salaire_net: numberOrNull,
  status: text,
  /** A complete page; "" in lists. */
  html: text,
});

const PAYROLL = { plug: 'Payroll', package: 'payroll' };
const PAYSLIPS = { plug: 'PayslipGenerator', package: 'payroll' };

export const SALARY_PAGES = { size: 500, keyOf: ({ employee_id }: PayrollEmployee) => employee_id, whole: true };
export const PAYSLIP_PAGES = { size: 500, keyOf: ({ id }: Payslip) => id, whole: true };

export const listSalaries = ({ month, year }: Month, { start, limit }: Omit<PageAsked, 'page'>) =>
  askPage({ ...PAYROLL, task: 'employees', month, year, start, limit }, readEmployee);

/** The server gives none alone. Mostly he is still on the page of `place`, where he stood in the month's list. */
export async function findSalary(employee_id: number, month: Month, place: number) {
  const isHis = (one: PayrollEmployee) => one.employee_id === employee_id;
  const { size } = SALARY_PAGES;
  const near = await listSalaries(month, { start: place - (place % size), limit: size });
  return near.rows.find(isHis) ?? findInPages((asked) => listSalaries(month, asked), SALARY_PAGES, isHis);
}

export async function getPayrollRecap(employee_id: number, { month, year }: Month): Promise<PayrollWorks[]> {
  const asked = { ...PAYROLL, task: 'recap', employee_id, month, year, start: 0, limit: 200 };
  return rows(accepted(await ask(asked))).map(readWorks);
}

/** Gives the net salary, null where the server doesn't say it. */
export async function calculatePayroll(input: SalaryInput): Promise<number | null> {
  const reply = await askOnce({ ...PAYROLL, task: 'calculate', ...input });
  return number(record(confirmed(reply)).net_salary, null);
}

export const listPayslips = ({ month, year }: Month, { start, limit }: PageAsked) =>
  askPage({ ...PAYSLIPS, task: 'list_payslips', month, year, employee_id: 0, start, limit }, readPayslip);

/** With its page. Null where there is none. */
export async function getPayslip(id: number): Promise<Payslip | null> {
  const reply = inSession(await ask({ ...PAYSLIPS, task: 'get_payslip', id }));
  return isRecord(reply) && reply.success !== false ? readPayslip(reply) : null;
}
