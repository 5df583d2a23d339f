/*
 * Answers the time clock: it lists punches, takes new ones, lists the workers and adds up a week's
 * hours. Whose data is shown or changed is decided by seenWorkers and seenWorker, before anything
 * else is looked at. A saved punch goes into the account's list from enteredOf and counts in later
 * lists and weeks. Dates that readDate cannot read come back as NaN and lead to a refusal.
 */
import { refused, type Answers, type Context } from '../../context';
import { dateText, midnight, readDate } from '../../world/clock';
import { DAY } from '../../world/days';
import { DONE, managing } from '../messaging/records';
import { pageOf } from '../page';
import { seenWorker, seenWorkers, serviceOf } from './people';
import { enteredOf, punchesOf } from './punches';
import { weekOf } from './timesheet';

/** One worker where his id is given, else everybody. */
function asked(context: Context) {
  // Missing, zero and unreadable ids are all falsy as numbers, and so mean everybody.
  const wanted = Number(context.params.worker_id);
  return seenWorkers(context).filter(({ id }) => !wanted || id === wanted);
}

function punches(context: Context) {
  const { fleet, now, params } = context;
  const [from, last] = [readDate(params.date_from), readDate(params.date_to)];
  // The sum is NaN as soon as one of the two dates is.
  if (Number.isNaN(from + last)) return refused('The period cannot be read.');
  // The period ends at the midnight after the last day, so the same date sent twice covers that
  // whole day.
  const rows = asked(context).flatMap((worker) => {
    const all = punchesOf(fleet, worker, from, midnight(last, 1));
    // A phone's clock may be ahead of the server's: what was entered there shows all the same.
    const seen = all.filter(({ at, source }) => at <= now || source === 'MANUAL');
    return seen.map(({ id, at, type, source }) => ({
      id,
      worker_id: worker.id,
      fullname: worker.fullname || null,
      matricule: worker.matricule,
      service_name: serviceOf(worker).name,
      team_name: serviceOf(worker).team,
      punch_time: dateText(at),
      io_type: type,
      source,
    }));
  });
  // The times compare rightly as text because they run from the year down to the second. Of two
  // punches at the same time, the higher id comes first.
  rows.sort((a, b) => b.punch_time.localeCompare(a.punch_time) || b.id - a.id);
  return pageOf(context, rows);
}

const savePunch = managing((context) => {
  const { fleet, now, params, world } = context;
  const worker = seenWorker(context, params.worker_id);
  if (!worker) return refused('This worker does not exist.');
  if (worker.suspended) return refused(`The contract of ${worker.fullname} is suspended.`);
  const at = readDate(params.punch_date, params.punch_hour);
  if (Number.isNaN(at)) return refused('The date or the hour cannot be read.');
  // The phone's clock may be ahead of the server's.
  if (at > now + DAY) return refused('A punch cannot lie in the future.');
  const type = params.io_type === 'OUT' ? 'OUT' : 'IN';
  // The source matters later: a punch ahead of the server's clock is listed at once only if it is
  // 'MANUAL'.
  enteredOf(fleet).push({ id: world.nextId(), worker: worker.id, at, type, source: params.source || 'MANUAL' });
  return DONE;
});

export const attendanceAnswers: Answers = {
  'plug/Attendance/list': punches,
  'plug/AttendanceEdit/save': savePunch,
  'plug/Workers/list': (context) => {
    // A suspended worker stays in this list, although savePunch refuses a punch for him.
    const here = seenWorkers(context).filter(({ left, suspended }) => suspended || left > context.now);
    const rows = here.map((worker) => ({
      id: worker.id,
      fullname: worker.fullname,
      matricule: worker.matricule,
      badge_number: worker.badge,
      service_name: serviceOf(worker).name,
    }));
    return pageOf(context, rows);
  },
  'plug/Reports/weekly': (context) => {
    const monday = readDate(context.params.week_start);
    if (Number.isNaN(monday)) return refused('The week cannot be read.');
    // Whoever left during the week still has a row; whoever left by its Monday has none.
    const workers = asked(context).filter(({ left }) => left > monday);
    const rows = workers.map((worker) => weekOf(context.fleet, worker, monday, context.now));
    return { success: true, total: rows.length, rows };
  },
};
