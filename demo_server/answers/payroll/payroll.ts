/*
 * Answers the salary screens: the employees of a month with their pay, the works behind one
 * salary, and the calculation that sets a bonus and deductions by hand. The two lists only read,
 * through salariesOf and salaryOf. calculate is the one step that changes something, and its
 * result shows in the lists, the bonus screens and the payslips from then on.
 */
import { refused, type Answers } from '../../context';
import { sayIn } from '../../reports/request';
import { managing } from '../messaging/records';
import { askedMonth } from './months';
import { pageOf } from '../page';
import { seenWorker, seenWorkers, serviceOf } from './people';
import { calculate, employedIn, salariesOf, salaryOf } from './salaries';
import type { Work } from './works';

const NO_MONTH = refused('The month cannot be read.');

/**
 * Adds up pieces of work; it has nothing to do with the countOf in months, which counts months.
 */
const countOf = (works: readonly Work[]) => works.reduce((sum, { count }) => sum + count, 0);

export const payrollAnswers: Answers = {
  'plug/Payroll/employees': (context) => {
    const { fleet, now, session } = context;
    const month = askedMonth(context);
    if (!month) return NO_MONTH;
    // The page is cut before any salary is worked out, so only the employees on it are calculated,
    // while total still counts them all.
    const page = pageOf(context, seenWorkers(context).filter(employedIn(month, now)));
    const rows = salariesOf(fleet, month, now, page.rows).map(
      ({ worker, works, base, bonus, deductions, net, status }) => ({
        employee_id: String(worker.id),
        fullname: worker.fullname || null,
        category: sayIn(session.language)(...serviceOf(worker).category),
        work_count: countOf(works),
        // As the database gives it.
        work_amount: base.toFixed(2),
        bonus,
        deductions,
        net_salary: net.toFixed(2),
        salary_status: status,
      }),
    );
    // Keeps success and total from the page and replaces the workers with the finished rows.
    return { ...page, rows };
  },
  'plug/Payroll/recap': (context) => {
    const [worker, month] = [seenWorker(context, context.params.employee_id), askedMonth(context)];
    if (!worker || !month) return refused('This employee does not exist.');
    const { works, base } = salaryOf(context.fleet, worker, month, context.now);
    const say = sayIn(context.session.language);
    return {
      success: true,
      rows: works.map(({ names, count, total }) => ({ typename: say(...names), count, total })),
      extra: { grandtotal: base, total_count: countOf(works) },
    };
  },
  'plug/Payroll/calculate': managing((context) => {
    const { fleet, now, params } = context;
    const [worker, month] = [seenWorker(context, params.employee_id), askedMonth(context)];
    if (!month) return NO_MONTH;
    // The same test of employment as in the list, so a salary can only be set for somebody who
    // appears there.
    if (!worker || !employedIn(month, now)(worker)) return refused('Nobody of this name was employed in this month.');
    // An amount that is missing or empty counts as zero.
    const [bonus, deductions] = [Number(params.bonus || 0), Number(params.deductions || 0)];
    if (Number.isNaN(bonus + deductions)) return refused('An amount cannot be read.');
    const { bonus_description: bonusNote = '', deductions_description: deductionsNote = '' } = params;
    const salary = calculate(fleet, worker, month, now, { bonus, bonusNote, deductions, deductionsNote });
    // calculate returns text when it refuses, for instance for deductions beyond the salary, and
    // that text becomes the message.
    return typeof salary === 'string' ? refused(salary) : { success: true, net_salary: salary.net };
  }),
};
