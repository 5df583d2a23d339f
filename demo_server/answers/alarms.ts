/*
 * Serves today's totals for each kind of alarm and a filtered, paged list of single alarms. Both
 * draw on alarmsOf, which computes the alarms of the context's vehicles for a period. Only the
 * alarms on the requested page are passed to row, which looks up place, driver, speed and captures
 * for each.
 */
import type { Answers, Context } from '../context';
import { alarmName, ALARMS } from '../world/alarm_table';
import { captureOf } from '../world/captures';
import { dateText, midnight, readDate } from '../world/clock';
import { stateAt } from '../world/days';
import { happenings, type Happening } from '../world/events';
import { addressOf } from '../world/places';
import { driverName, speedLimit } from '../world/records';

/**
 * Empty pieces are dropped before the conversion, as Number('') would add a 0. A missing list
 * gives an empty set, which the filter below takes as no restriction.
 */
const numbers = (list: string | undefined) => new Set((list ?? '').split(',').filter(Boolean).map(Number));

/** The account's alarms between two moments, newest first. */
function alarmsOf({ fleet, vehicles }: Context, from: number, to: number): Happening[] {
  // Only an exact 0 in silentFrom leaves a vehicle out.
  const found = vehicles.filter((vehicle) => vehicle.silentFrom !== 0);
  return found.flatMap((vehicle) => happenings(fleet, vehicle, from, to)).sort((a, b) => b.at - a.at);
}

function row({ fleet, now, session }: Context, alarm: Happening) {
  const { vehicle, code, at, zone } = alarm;
  // Speed, place and limit are those at the moment of the alarm, not the present ones.
  const state = stateAt(vehicle, at);
  const limit = speedLimit(vehicle, state);
  return {
    aid: code,
    vindex: vehicle.vindex,
    tag: vehicle.tag,
    dat: dateText(at),
    loc: addressOf(state.spot, state.street, zone),
    spe: state.speed,
    drv: driverName(fleet, vehicle, at),
    lat: Number(state.spot[0].toFixed(6)),
    lng: Number(state.spot[1].toFixed(6)),
    dsc: alarmName(code, session.language),
    inf: code === 301 ? `${state.speed} km/h > ${limit} km/h` : zone,
    ch1: captureOf(fleet, alarm, 1, now),
    ch2: captureOf(fleet, alarm, 2, now),
  };
}

export const answers: Answers = {
  'sys/GetAlertsInfos': (context) => {
    const totals = new Map<number, number>();
    for (const { code } of alarmsOf(context, midnight(context.now), context.now))
      totals.set(code, (totals.get(code) ?? 0) + 1);
    // ALARMS decides the rows, so a kind without alarms today still appears, with 0.
    return {
      rows: ALARMS.map(([aid, type]) => {
        return { aid, name: alarmName(aid, context.session.language), type, total: totals.get(aid) ?? 0 };
      }),
    };
  },
  'frm/AlarmPreview/list': (context) => {
    const { params, now } = context;
    const from = readDate(params.date1, params.time1);
    // The 999 milliseconds take in the whole last second, and now caps periods that reach into the
    // future.
    const to = Math.min(readDate(params.date2, params.time2 || '23:59:59') + 999, now);
    // A NaN in either bound carries over into the sum, so one test covers both.
    if (Number.isNaN(from + to)) return { success: false, msg: 'The period cannot be read' };
    const [codes, wanted] = [numbers(params.aid), numbers(params.vs)];
    const found = alarmsOf(context, from, to).filter(
      ({ code, vehicle }) => (!codes.size || codes.has(code)) && (!wanted.size || wanted.has(vehicle.vindex)),
    );
    const start = Number(params.start) || 0;
    // The total counts all matches, not just this page. A missing or zero limit means 500.
    const page = found.slice(start, start + (Number(params.limit) || 500));
    return { total: found.length, rows: page.map((alarm) => row(context, alarm)) };
  },
};
