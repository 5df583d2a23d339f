import { getReportByClass } from '../../src/reports/catalog/catalog';
import type { Context } from '../context';
import { DAY } from '../world/days';
import { KEPT } from '../world/history';
import { perWorld } from '../world/kept';
import { shownMoment } from './cells';
import { REPORTS } from './definitions';
import { readRun, sayIn } from './request';
import { rowsOf, tooLarge } from './sections';
import { Refusal, type Layout, type Row, type Run, type Say, type Table } from './types';

/** A report that has been computed, ready for any of its forms. */
export interface Result extends Table {
  layout: Layout;
  rows: Row[];
  title: string;
  color: string;
  company: string;
  period: string;
  made: string;
  say: Say;
}

/**
 * Days of one vehicle's trips that a request may cost, since nobody else is answered meanwhile. More is refused: a
 * report that was cut short would be taken for the whole.
 */
const MOST_EFFORT = 10_000;
/** An odometer is counted back from today, through every day in between. */
const EFFORT_OF_A_DAY_BETWEEN = 0.3;
const KEPT_RUNS = 24;
const KEPT_ROWS = 200_000;
const NOT_OF_THE_RUN = new Set(['start', 'limit', 'reload', 'zoom', '_dc', '_rnd']);

const keptRuns = perWorld(() => new Map<string, Result>());

/** Further pages and rows come from the run that gave the first ones, though the fleet has driven on. */
export function resultOf(context: Context): Result {
  const { params, session, world } = context;
  if (!params.repid) return compute(context);
  const kept = keptRuns(world);
  const asked = Object.entries(params).filter(([name]) => !NOT_OF_THE_RUN.has(name));
  const key = JSON.stringify([session.token, asked]);
  const result = (params.reload === 'false' && kept.get(key)) || compute(context);
  kept.delete(key);
  kept.set(key, result);
  let rows = [...kept.values()].reduce((all, one) => all + one.rows.length, 0);
  for (const [oldKey, oldest] of kept) {
    if (kept.size <= KEPT_RUNS && rows <= KEPT_ROWS) break;
    rows -= oldest.rows.length;
    kept.delete(oldKey);
  }
  return result;
}

function compute(context: Context): Result {
  const say = sayIn(context.session.language);
  const entry = getReportByClass(context.params.rep ?? '');
  const report = entry && REPORTS[entry.className];
  if (!report) throw new Refusal(say('There is no such report.', 'Ce rapport n’existe pas.'));
  const run = readRun(context, entry);
  const { asked, period, now } = run;
  const { effort = 1 } = report;
  const days = effort ? (period.to - period.from) / DAY : 0;
  const between = days > 0 ? (now - period.to) / DAY : 0;
  if (run.vehicles.length * (days * effort + between * EFFORT_OF_A_DAY_BETWEEN) > MOST_EFFORT) throw tooLarge(say);

  const table = report.table(days < 0 ? { ...run, vehicles: [], drivers: [], trailers: [] } : run);
  const forgotten = effort > 0 && asked.from < period.from;
  const memory = say(`Records are kept for ${KEPT / DAY} days.`, `Les données sont gardées ${KEPT / DAY} jours.`);
  return {
    ...table,
    layout: table.layout ?? layoutOf(run),
    rows: rowsOf(table.sections),
    note: [table.note, forgotten && memory].filter(Boolean).join(' '),
    title: say(entry.labelKey, report.french),
    color: entry.color,
    company: context.account.company,
    period: effort ? `${shownMoment(asked.from)} – ${shownMoment(asked.to)}` : shownMoment(now),
    made: shownMoment(now),
    say,
  };
}

function layoutOf({ entry, option }: Run): Layout {
  const field = entry.extraFields.find(({ name }) => name === 'repmode');
  const many = field?.type === 'combo' && field.options.length > 2;
  const layouts: Layout[] = many ? ['paged', 'grouped', 'plain', 'bare'] : ['grouped', 'plain'];
  return (field && layouts[option('repmode') - 1]) ?? 'grouped';
}
