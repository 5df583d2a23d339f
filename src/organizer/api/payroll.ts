/** Salaries of a month, and the payslips for them. The server works every figure out. */
import { ask, askOnce } from '@/core/server/ask';
import { integer, isRecord, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, confirmed } from '@/core/server/replies';

import type { Month } from './bonus';

export interface PayrollEmployee {
  employee_id: number;
  fullname: string;
  category: string;
  /** How many works he did, and what they earned. */
  work_count: number;
  /** Amounts are null where the server has none. */
  work_amount: number | null;
  bonus: number | null;
  deductions: number | null;
  net_salary: number | null;
  /** "draft", "validated", "paid", or "" when none was calculated. */
  salary_status: string;
}

/** One kind of an employee's works in a month. */
export interface PayrollWorks {
  typename: string;
  count: number;
  total: number;
}

export interface SalaryInput extends Month {
  employee_id: number;
  bonus: number;
  bonus_description: string;
  deductions: number;
  deductions_description: string;
}

export interface Payslip {
  id: number;
  employee_id: number;
  fullname: string;
  period_month: number;
  period_year: number;
  bulletin_number: string;
  salaire_net: number | null;
  status: string;
  /** A complete page; "" in lists. */
  html: string;
}

const PAYROLL = { plug: 'Payroll', package: 'payroll' };
const PAYSLIPS = { plug: 'PayslipGenerator', package: 'payroll' };

export async function getPayrollEmployees({ month, year }: Month): Promise<PayrollEmployee[]> {
  const asked = { ...PAYROLL, task: 'employees', month, year, start: 0, limit: 500 };
  return rows(accepted(await ask(asked))).map((row) => ({
    employee_id: integer(row.employee_id),
    fullname: text(row.fullname),
    category: text(row.category),
    work_count: integer(row.work_count),
    work_amount: number(row.work_amount, null),
    bonus: number(row.bonus, null),
    deductions: number(row.deductions, null),
    net_salary: number(row.net_salary, null),
    salary_status: text(row.salary_status),
  }));
}

export async function getPayrollRecap(employee_id: number, { month, year }: Month): Promise<PayrollWorks[]> {
  const asked = { ...PAYROLL, task: 'recap', employee_id, month, year, start: 0, limit: 200 };
  return rows(accepted(await ask(asked))).map(({ typename, count, total }) => ({
    typename: text(typename),
    count: integer(count),
    total: number(total),
  }));
}

/** Gives the net salary, null where the server doesn't say it. */
export async function calculatePayroll(input: SalaryInput): Promise<number | null> {
  const reply = await askOnce({ ...PAYROLL, task: 'calculate', ...input });
  return number(record(confirmed(reply)).net_salary, null);
}

const readPayslip = (row: Row): Payslip => ({
  id: integer(row.id),
  employee_id: integer(row.employee_id),
  fullname: text(row.fullname),
  period_month: integer(row.period_month),
  period_year: integer(row.period_year),
  bulletin_number: text(row.bulletin_number),
  salaire_net: number(row.salaire_net, null),
  status: text(row.status),
  html: text(row.html),
});

export async function listPayslips({ month, year }: Month): Promise<Payslip[]> {
  const asked = { ...PAYSLIPS, task: 'list_payslips', month, year, employee_id: 0, start: 0, limit: 500 };
  return rows(accepted(await ask(asked))).map(readPayslip);
}

/** With its page. Null where there is none. */
export async function getPayslip(id: number): Promise<Payslip | null> {
  const reply = await ask({ ...PAYSLIPS, task: 'get_payslip', id });
  return isRecord(reply) && reply.success !== false ? readPayslip(reply) : null;
}
