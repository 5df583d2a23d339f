/** Who came and went when, and the hours that come of it. */
import { ask, askOnce } from '@/core/server/ask';
import { askPage } from '@/core/server/plug_ins';
import { fields, integer, number, rows, text, type Row } from '@/core/server/read';
import { accepted, answered, confirmed } from '@/core/server/replies';
import type { PageAsked } from '@/core/state/pages';

export type PunchType = 'IN' | 'OUT';

export type AttendancePunch = ReturnType<typeof readPunch>;
const readPunch = fields({
  id: integer,
  worker_id: integer,
  fullname: text,
  matricule: text,
  service_name: text,
  team_name: text,
  /** The server's local date and time. */
  punch_time: text,
  /** "IN" or "OUT". */
  io_type: text,
  /** "MANUAL" for what was entered in the application. */
  source: text,
});

export type AttendanceWorker = ReturnType<typeof readWorker>;
const readWorker = fields({
  id: integer,
  fullname: text,
  matricule: text,
  badge_number: text,
  service_name: text,
});

const DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const BANDS = [120, 130, 140, 150];

/** One worker's week. */
export type TimesheetRow = ReturnType<typeof readWeek>;
const readWeek = (row: Row) => ({
  ...readTotals(row),
  /** Monday first. */
  hours: DAYS.map((day) => number(row[`${day}_hours`])),
  /** Hours paid at 120, 130, 140 and 150 per cent. */
  overtime: BANDS.map((percent) => ({ percent, hours: number(row[`overtime_${percent}`]) })),
});
const readTotals = fields({
  worker_id: integer,
  fullname: text,
  matricule: text,
  team_name: text,
  total_hours: number,
  night_hours: number,
  absences: number,
  lates: number,
});

const PACKAGE = 'timeattendance';
const PUNCHES = { plug: 'Attendance', package: PACKAGE, task: 'list', query: '' };
const WORKERS = { plug: 'Workers', package: PACKAGE, task: 'list', query: '', service_id: 0, team_id: 0 };

export const PUNCH_PAGES = { size: 500, keyOf: ({ id }: AttendancePunch) => id };
export const WORKER_PAGES = { size: 1000, keyOf: ({ id }: AttendanceWorker) => id, whole: true };

/** The punches of a day, "YYYY-MM-DD". */
export const listPunches = (day: string, { start, limit }: PageAsked) =>
  askPage({ ...PUNCHES, date_from: day, date_to: day, start, limit }, readPunch);

export async function listPunchesOf(worker_id: number, day: string): Promise<AttendancePunch[]> {
  const asked = { date_from: day, date_to: day, worker_id, start: 0, limit: PUNCH_PAGES.size };
  return (await askPage({ ...PUNCHES, ...asked }, readPunch)).rows;
}

/** Enters a punch by hand: the day "YYYY-MM-DD" and the hour "HH:MM:SS". */
export async function savePunch(punch: {
  worker_id: number;
  punch_date: string;
  punch_hour: string;
  io_type: PunchType;
}): Promise<void> {
  const about = { ...punch, id: 0, source: 'MANUAL', latitude: 0, longitude: 0 };
  confirmed(await askOnce({ plug: 'AttendanceEdit', package: PACKAGE, task: 'save', ...about }));
}

export const listWorkers = ({ start, limit }: Omit<PageAsked, 'page'>) =>
  askPage({ ...WORKERS, start, limit }, readWorker);

/** Of the week that begins on that Monday, "YYYY-MM-DD". */
export async function getWeeklyTimesheet(week_start: string): Promise<TimesheetRow[]> {
  const asked = { week_start, service_id: 0, team_id: 0, worker_id: 0 };
  return rows(accepted(answered(await ask({ plug: 'Reports', package: PACKAGE, task: 'weekly', ...asked })))).map(
    readWeek,
  );
}
