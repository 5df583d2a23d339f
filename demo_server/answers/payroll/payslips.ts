/*
 * Lists payslips and opens a single one, both from salaries calculated afresh for the month in
 * question. No payslip is stored: its id is derived from month and worker, and get_payslip reads
 * the month back out of the id to find it again. Both answers go through payslipsOf, so they share
 * the same limit on whose payslips the user sees.
 */
import { refused, type Answers, type Context } from '../../context';
import { askedMonth, countOf, monthAt, monthOf, type Month } from './months';
import { pageOf } from '../page';
import { seenWorkers } from './people';
import { payslipPage } from './payslip_page';
import { salariesOf, type Salary } from './salaries';

const FIRST_YEAR = 2000;
/**
 * Must stay above the highest place + 1, or ids would run into the next month. With a month count
 * of 24 300 and place 4, the id is 300 * 10 000 + 5 = 3 000 005.
 */
const MOST_WORKERS = 10_000;

/** A payslip's number says for whom and for when it is. */
const idOf = ({ worker, month }: Salary) => (countOf(month) - FIRST_YEAR * 12) * MOST_WORKERS + worker.place + 1;

/** Only what is no longer a draft gets a number. */
const numberOf = ({ status, month, worker }: Salary) =>
  status === 'draft'
    ? ''
    : `BP-${month.year}/${String(month.month).padStart(2, '0')}/${String(worker.place + 1).padStart(3, '0')}`;

function describe(salary: Salary) {
  const { worker, month, net, status } = salary;
  return {
    id: idOf(salary),
    employee_id: worker.id,
    fullname: worker.fullname || null,
    period_month: month.month,
    period_year: month.year,
    bulletin_number: numberOf(salary),
    salaire_net: net.toFixed(2),
    status: status === 'draft' ? 'draft' : 'validated',
  };
}

/** Whoever's salary has been calculated has a payslip. */
const payslipsOf = (context: Context, month: Month) =>
  salariesOf(context.fleet, month, context.now, seenWorkers(context)).filter(({ status }) => status);

export const payslipAnswers: Answers = {
  'plug/PayslipGenerator/list_payslips': (context) => {
    const employee = Number(context.params.employee_id);
    const month = askedMonth(context) ?? monthAt(context.now);
    // A missing, zero or non-numeric employee_id lets everybody through.
    const found = payslipsOf(context, month).filter(({ worker }) => !employee || worker.id === employee);
    const page = pageOf(context, found);
    return { ...page, rows: page.rows.map(describe) };
  },
  'plug/PayslipGenerator/get_payslip': (context) => {
    const id = Number(context.params.id);
    // Undoes idOf: 3 000 005 gives 300, and adding 24 000 restores the month count 24 300.
    const month = id > 0 ? monthOf(Math.floor(id / MOST_WORKERS) + FIRST_YEAR * 12) : undefined;
    const salary = month && payslipsOf(context, month).find((one) => idOf(one) === id);
    if (!salary) return refused('This payslip does not exist.');
    return { success: true, ...describe(salary), html: payslipPage(context, salary, numberOf(salary)) };
  },
};
