import { refused, type Answers, type Context } from '../../context';
import { dateText, midnight, readDate } from '../../world/clock';
import { DAY } from '../../world/days';
import { DONE, managing } from '../messaging/records';
import { seenWorker, seenWorkers, serviceOf, type Worker } from './people';
import { dayAfter, enteredOf, punchesOf } from './punches';
import { weekOf } from './timesheet';

const cut = <Row>({ params }: Context, rows: Row[]) => {
  const start = Number(params.start) || 0;
  return { success: true, total: rows.length, rows: rows.slice(start, start + (Number(params.limit) || 500)) };
};

/** Who is asked for by name, number, service, team or id, where any of them is given. */
function asked(context: Context): Worker[] {
  const { query = '', service_id: service, team_id: team, worker_id: id } = context.params;
  const sought = query.trim().toLowerCase();
  return seenWorkers(context).filter((worker) => {
    const { id: ofService, name } = serviceOf(worker);
    return (
      (!Number(service) || ofService === Number(service)) &&
      (!Number(team) || ofService === Number(team)) &&
      (!Number(id) || worker.id === Number(id)) &&
      [worker.fullname, worker.matricule, worker.badge, name].some((text) => text.toLowerCase().includes(sought))
    );
  });
}

const workHere = ({ now }: Context, workers: Worker[]) =>
  workers.filter(({ left, suspended }) => suspended || left > now);

function punches(context: Context) {
  const { fleet, now, params } = context;
  const from = params.date_from ? readDate(params.date_from) : midnight(now) - 30 * DAY;
  const last = params.date_to ? readDate(params.date_to) : now;
  if (Number.isNaN(from + last)) return refused('The period cannot be read.');
  const to = Math.min(dayAfter(midnight(last)), now + 1);
  const rows = asked(context).flatMap((worker) =>
    punchesOf(fleet, worker, from, to)
      .filter(
        ({ type, source }) => [type, ''].includes(params.io_type ?? '') && [source, ''].includes(params.source ?? ''),
      )
      .map(({ id, at, type, source }) => ({
        ...{ id, worker_id: worker.id, fullname: worker.fullname || null, matricule: worker.matricule },
        ...{ service_name: serviceOf(worker).name, team_name: serviceOf(worker).team },
        ...{ punch_time: dateText(at), io_type: type, source },
      })),
  );
  return cut(
    context,
    rows.sort((a, b) => b.punch_time.localeCompare(a.punch_time) || b.id - a.id),
  );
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
  const given = {
    worker: worker.id,
    at,
    type: params.io_type === 'OUT' ? ('OUT' as const) : ('IN' as const),
    source: params.source || 'MANUAL',
  };
  const entered = enteredOf(fleet);
  if (!Number(params.id)) entered.push({ id: world.nextId(), ...given });
  else {
    const known = entered.find(({ id }) => id === Number(params.id));
    if (!known) return refused('Only a punch that was entered by hand can be changed.');
    Object.assign(known, given);
  }
  return DONE;
});

export const attendanceAnswers: Answers = {
  'plug/Attendance/list': punches,
  'plug/AttendanceEdit/save': savePunch,
  'plug/Workers/list': (context) =>
    cut(
      context,
      workHere(context, asked(context)).map((worker) => ({
        ...{ id: worker.id, fullname: worker.fullname, matricule: worker.matricule, badge_number: worker.badge },
        service_name: serviceOf(worker).name,
      })),
    ),
  'plug/Reports/weekly': (context) => {
    const monday = readDate(context.params.week_start);
    if (Number.isNaN(monday)) return refused('The week cannot be read.');
    const workers = asked(context).filter(({ left }) => left > monday);
    const rows = workers.map((worker) => weekOf(context.fleet, worker, monday, context.now));
    return { success: true, total: rows.length, rows };
  },
};
