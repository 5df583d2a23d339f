/*
 * Answers with a vehicle's trips or recorded points for a period, after checking that its dates
 * can be read.
 */
import type { Answers } from '../context';
import { readDate } from '../world/clock';
import { pointsOf, tripsOf } from '../world/history';

const WRONG_PERIOD = { success: false, msg: 'The period cannot be read' };

export const answers: Answers = {
  'app/Trace/trace': ({ params, fleet, vehicle, now }) => {
    const found = vehicle('vindex');
    const from = readDate(params.date1, params.time1);
    // The whole last minute counts: 23:59 reaches 23:59:59.999.
    const to = readDate(params.date2, params.time2 || '23:59') + 59_999;
    // NaN in either date makes the sum NaN, so one test covers both.
    if (Number.isNaN(from + to)) return WRONG_PERIOD;
    return { rows: found ? tripsOf(fleet, found, { from, to }, Number(params.stperiod) || 5, now) : [] };
  },
  'app/PlayBack/lst': ({ params, fleet, vehicle, now }) => {
    const found = vehicle('id');
    const from = readDate(params.date1);
    const to = readDate(params.date2) + 999;
    if (Number.isNaN(from + to)) return WRONG_PERIOD;
    // At most 50,000 points leave in one answer.
    const [start, limit] = [Number(params.start) || 0, Math.min(Number(params.limit) || 50_000, 50_000)];
    return found ? pointsOf(fleet, found, { from, to }, start, limit, now) : { rows: [] };
  },
};
