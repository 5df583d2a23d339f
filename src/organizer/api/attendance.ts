/** Who came and went when, and the hours that come of it. */
import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { fields, integer, number, rows, text, type Row } from '@/core/server/read';
import { accepted, confirmed } from '@/core/server/replies';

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

const askTime = async (plug: string, task: string, params: Fields) =>
  rows(accepted(await ask({ plug, package: 'timeattendance', task, ...params })));

/** The punches of some days, "YYYY-MM-DD", both included; the most of a big company's only where one worker is named. */
export async function listAttendance(date_from: string, date_to: string, worker?: number): Promise<AttendancePunch[]> {
  const whose: Fields = worker ? { worker_id: worker } : {};
  const found = await askTime('Attendance', 'list', { start: 0, limit: 500, query: '', date_from, date_to, ...whose });
  return found.map(readPunch);
}

/** Enters a punch by hand: the day "YYYY-MM-DD" and the hour "HH:MM:SS". */
export async function savePunch(punch: {
  worker_id: number;
  punch_date: string;
  punch_hour: string;
  io_type: PunchType;
}): Promise<void> {
  const about = { ...punch, id: 0, source: 'MANUAL', latitude: 0, longitude: 0 };
  confirmed(await askOnce({ plug: 'AttendanceEdit', package: 'timeattendance', task: 'save', ...about }));
}

export async function listWorkers(): Promise<AttendanceWorker[]> {
  const asked = { start: 0, limit: 1000, query: '', service_id: 0, team_id: 0 };
  return (await askTime('Workers', 'list', asked)).map(readWorker);
}

/** Of the week that begins on that Monday, "YYYY-MM-DD". */
export async function getWeeklyTimesheet(week_start: string): Promise<TimesheetRow[]> {
  const found = await askTime('Reports', 'weekly', { week_start, service_id: 0, team_id: 0, worker_id: 0 });
  return found.map(readWeek);
}
