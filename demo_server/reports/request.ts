/*
 * Reads the parameters of a request into the run that a report is computed from. `readRun` takes
 * the period from `monthOf`, or else from `daysOf`, and refuses one that is unreadable or
 * reversed. Dates that cannot be read travel as NaN up to that check. `selection` then adds the
 * vehicles, drivers and trailers that the report is about.
 */
import type { ReportDefinition } from '../../src/reports/catalog/catalog';
import type { Context } from '../context';
import { dayText, midnight, readDate } from '../world/clock';
import type { Vehicle } from '../world/fleet_types';
import { KEPT, type Period } from '../world/history';
import { driversIn } from '../world/records';
import { trailersOf } from '../world/trailers';
import { Refusal, type Run, type Say } from './types';

type Params = Context['params'];

export const sayIn =
  (language: string): Say =>
  (english, french) =>
    language.startsWith('fr') ? french : english;

export function readRun(context: Context, entry: ReportDefinition): Run {
  const { params, fleet, user, now, session } = context;
  const say = sayIn(session.language);
  const asked = monthOf(entry, params) ?? daysOf(params, now);
  if (Number.isNaN(asked.from + asked.to))
    throw new Refusal(say('The period cannot be read.', 'La période est illisible.'));
  if (asked.from > asked.to)
    throw new Refusal(say('The period ends before it begins.', 'La période finit avant de commencer.'));
  // `asked` is what the user chose, `period` the part of it that has passed and is still kept. If
  // no part is, `from` ends up after `to`; `compute` in runs.ts takes the negative length as a
  // sign to empty the selection.
  return {
    entry,
    fleet,
    user,
    now,
    asked,
    period: { from: Math.max(asked.from, now - KEPT), to: Math.min(asked.to, now) },
    ...selection(context, entry),
    language: session.language,
    say,
    option(name) {
      const sent = params[name] ? Number(params[name]) : NaN;
      return Number.isFinite(sent)
        ? sent
        : Number(entry.extraFields.find((one) => one.name === name)?.defaultValue ?? 0);
    },
    chosen: (name) => among(params[name]),
    narrowed: (name) => /\d/.test(params[name] ?? ''),
    mapType: params.mapmode ?? '',
  };
}

function among(list = '') {
  const ids = new Set(list.split(',').filter(Boolean).map(Number));
  // A missing or empty list and `all` let every id through, `101,152` just those two. A word such
  // as `abc` becomes NaN, which makes the set non-empty and matches no id.
  return (id: number) => list === 'all' || !ids.size || ids.has(id);
}

function selection({ params, fleet, vehicles, user }: Context, { datasource }: ReportDefinition) {
  const none = { drivers: [], trailers: [] };
  if (datasource === 'P') return { ...none, vehicles };
  const wanted = among(params[`${datasource.toLowerCase()}s`]);
  if (datasource === 'V') return { ...none, vehicles: vehicles.filter(({ vindex }) => wanted(vindex)) };
  if (datasource === 'T') {
    // A trailer counts only while its tractor is among the vehicles of this context, even if its
    // id was asked for.
    const trailers = trailersOf(fleet).filter(({ id, tractor }) => wanted(id) && vehicles.includes(tractor));
    return { ...none, trailers, vehicles: trailers.map(({ tractor }) => tractor) };
  }
  // Looks through all time, not the period asked for, so a driver can be selected though he drove
  // nothing in it.
  const driversOf = (vehicle: Vehicle) =>
    [...driversIn(vehicle, { from: -Infinity, to: Infinity })].filter((id) => fleet.drivers.has(id) && wanted(id));
  const driven = vehicles.filter((vehicle) => driversOf(vehicle).length);
  const seen = new Set(driven.flatMap(driversOf));
  // With a user, drivers must have been seen in one of his vehicles; `driversOf` has already
  // applied the selection to those. Without one, drivers who drove nothing are listed too.
  const drivers = [...fleet.drivers.values()].filter(({ id }) => (user ? seen.has(id) : wanted(id)));
  return { ...none, drivers, vehicles: driven };
}

/** Reports by the month are sent the form's days too, which then don't count. Month 0 is the whole year. */
function monthOf({ extraFields }: ReportDefinition, params: Params): Period | undefined {
  if (!params.year || !extraFields.some(({ name }) => name === 'year')) return undefined;
  if (!/^\d{4}$/.test(params.year) || !/^(\d|1[0-2])?$/.test(params.month ?? '')) return { from: NaN, to: NaN };
  const [year, month] = [Number(params.year), Number(params.month ?? 0)];
  // Month 2 of 2026 runs from 1 February to a millisecond before 1 March. Month 0 starts in
  // January too, and 12 in its place ends it with December.
  return { from: new Date(year, Math.max(0, month - 1)).getTime(), to: new Date(year, month || 12).getTime() - 1 };
}

function daysOf({ date1, date2, time1, time2 }: Params, now: number): Period {
  const from = moment(date1 || dayText(midnight(now) - 1), time1 || '00:00', ':00');
  // A time without seconds starts at :00 and ends at :59, and the 999 milliseconds complete the
  // last second: 23:59 means 23:59:59.999. NaN stays NaN.
  return { from, to: moment(date2 || dayText(now), time2 || '23:59', ':59') + 999 };
}

/** NaN also for the 31st of April and for 25 o'clock, which a date would take for the day after. */
function moment(day: string, time: string, seconds: string): number {
  const full = time.length === 5 ? time + seconds : time;
  const at = /^\d\d:[0-5]\d:[0-5]\d$/.test(full) ? readDate(day, full) : NaN;
  return dayText(at) === day ? at : NaN;
}
