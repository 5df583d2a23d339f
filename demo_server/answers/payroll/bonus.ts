/*
 * Answers the performance bonus screens: one employee's bonus by rule, its single items, the
 * salary it is part of, its history over months, and a summary of everybody seen. All figures come
 * from salaryOf or salariesOf, which is why the screens agree with each other. The answers for one
 * employee and one month are wrapped in about, which settles both before the work starts; history
 * and summary read their own parameters. Nothing is stored here.
 */
import { refused, type Answers, type Context } from '../../context';
import { sayIn } from '../../reports/request';
import { managing } from '../messaging/records';
import { askedMonth, countOf, monthAt, monthOf, nameOf, readMonth, shortDay, type Month } from './months';
import { seenWorker, seenWorkers, serviceOf, type Worker } from './people';
import { byRule, paysQuality, sumOf, type Item } from './rules';
import { salariesOf, salaryOf } from './salaries';

const NO_MONTH = refused('The month cannot be read.');
const NOBODY = refused('This employee does not exist.');

/** What concerns one employee and one month, if this person may see it. */
const about = (answer: (context: Context, worker: Worker, month: Month) => unknown) => (context: Context) => {
  const [worker, month] = [seenWorker(context, context.params.employee_id), askedMonth(context)];
  // An unknown employee is reported before an unreadable month when both are wrong.
  return !worker ? NOBODY : !month ? NO_MONTH : answer(context, worker, month);
};

/**
 * Sums up the items of one rule in a few words. A single item gives its name; three items all
 * named 'Repair' give '3 × repair'; three with differing names give '3 works'. No items give empty
 * text.
 */
function detailOf(items: readonly Item[], language: string) {
  const say = sayIn(language);
  const [first, second] = [...new Set(items.map(({ names }) => say(...names)))];
  if (items.length < 2) return first ?? '';
  return second ? `${items.length} ${say('works', 'travaux')}` : `${items.length} × ${first?.toLowerCase()}`;
}

const compute = about(({ fleet, now, session }, worker, month) => {
  const { items, bonus } = salaryOf(fleet, worker, month, now);
  // One row for each rule that has items. A manual bonus shows the note kept with its first item,
  // the others the text from detailOf.
  const rows = byRule(items).map(([rule, its]) => ({
    rule_type: rule,
    detail: rule === 'manual' ? (its[0]?.sublabel ?? '') : detailOf(its, session.language),
    // As the database gives it.
    bonus_amount: sumOf(its).toFixed(2),
  }));
  // Whoever can earn the quality bonus sees it even before he has. The row carries 0.00, so the
  // rows still add up to the total.
  if (paysQuality(worker) && !items.some(({ rule }) => rule === 'quality'))
    rows.push({
      rule_type: 'quality',
      detail: sayIn(session.language)('Not yet earned', 'Pas encore acquis'),
      bonus_amount: '0.00',
    });
  return { success: true, rows, total: bonus };
});

const items = about(({ fleet, now, session }, worker, month) => {
  const say = sayIn(session.language);
  const rows = salaryOf(fleet, worker, month, now).items.map(({ rule, names, sublabel, at, amount, base }) => ({
    rule_type: rule,
    rule_label: say(...names),
    label: say(...names),
    sublabel,
    date: shortDay(at),
    amount,
    base,
  }));
  return { success: true, rows };
});

const revenue = about(({ fleet, now }, worker, month) => {
  const { base, bonus, deductions, net } = salaryOf(fleet, worker, month, now);
  // The base salary goes out as text and the other figures as numbers, so a reader has to convert
  // before comparing them.
  const figures = { base_salary: String(base), bonus_total: bonus, advances: deductions, net };
  return { success: true, ...figures, poste: worker.position, ...month };
});

function history(context: Context) {
  const { fleet, now, params, session } = context;
  const worker = seenWorker(context, params.employee_id);
  const first = readMonth(params.month_from, params.year_from);
  const last = readMonth(params.month_to, params.year_to);
  if (!worker) return NOBODY;
  if (!first || !last) return NO_MONTH;
  // The period is cut to the months of employment and never runs past the current one. Asked in
  // March 2026 for January to December 2026, somebody hired in 2025 gets three rows: March,
  // February, January.
  const from = Math.max(countOf(first), countOf(monthAt(worker.hired)));
  const to = Math.min(countOf(last), countOf(monthAt(Math.min(now, worker.left))));
  // A period wholly before the hiring or after the leaving would give a length below zero, and so
  // has no rows.
  const rows = Array.from({ length: Math.max(0, to - from + 1) }, (_, back) => {
    const month = monthOf(to - back);
    return { ym: nameOf(month, session.language), ...month, total: salaryOf(fleet, worker, month, now).bonus };
  });
  return { success: true, rows, grand_total: rows.reduce((all, { total }) => all + total, 0) };
}

function summary(context: Context) {
  const { fleet, now, session } = context;
  const month = askedMonth(context);
  if (!month) return NO_MONTH;
  // Employees without a bonus are left out. The rows, the totals by rule and the grand total all
  // come from this one list, which keeps them equal.
  const earned = salariesOf(fleet, month, now, seenWorkers(context)).filter(({ bonus }) => bonus);
  const rows = earned
    .sort((a, b) => b.bonus - a.bonus)
    .map(({ worker, bonus }) => ({
      employee_id: worker.id,
      fullname: worker.fullname || null,
      total_bonus: bonus,
      category_name: sayIn(session.language)(...serviceOf(worker).category),
    }));
  return {
    success: true,
    rows,
    by_type: byRule(earned.flatMap((salary) => salary.items))
      .map(([rule_type, its]) => ({ rule_type, total: sumOf(its) }))
      .sort((a, b) => b.total - a.total),
    grand_total: earned.reduce((all, { bonus }) => all + bonus, 0),
  };
}

export const bonusAnswers: Answers = {
  'plug/PerformanceBonus/compute': compute,
  'plug/PerformanceBonus/items': items,
  'plug/PerformanceBonus/revenue': revenue,
  'plug/PerformanceBonus/history': history,
  'plug/PerformanceBonus/summary': summary,
  // The rules are read anew for every answer, so that there is nothing to bring up to date.
  'plug/PerformanceBonus/recompute_all': managing((context) => {
    const month = askedMonth(context);
    if (!month) return NO_MONTH;
    // The running month is allowed, since only a higher count is refused.
    if (countOf(month) > countOf(monthAt(context.now))) return refused('This month has not begun.');
    // No list of workers is handed over here, unlike in summary, so the totals need not match what
    // one person sees there.
    const earned = salariesOf(context.fleet, month, context.now).filter(({ bonus }) => bonus);
    const total = earned.reduce((all, { bonus }) => all + bonus, 0);
    return { success: true, employees_with_bonus: earned.length, total };
  }),
};
