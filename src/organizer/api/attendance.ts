/** Who came and went when, and the hours that come of it. */
import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { integer, number, rows, text } from '@/core/server/read';
import { accepted, confirmed } from '@/core/server/replies';

export type PunchType = 'IN' | 'OUT';

export interface AttendancePunch {
  id: number;
  worker_id: number;
  fullname: string;
  matricule: string;
  service_name: string;
  team_name: string;
  /** The server's local date and time. */
  punch_time: string;
  /** "IN" or "OUT". */
  io_type: string;
  /** "MANUAL" for what was entered in the application. */
  source: string;
}

export interface AttendanceWorker {
  id: number;
  fullname: string;
  matricule: string;
  badge_number: string;
  service_name: string;
}

/** One worker's week. */
export interface TimesheetRow {
  worker_id: number;
  fullname: string;
  matricule: string;
  team_name: string;
  total_hours: number;
  /** Monday first. */
  hours: number[];
  /** Hours paid at 120, 130, 140 and 150 per cent. */
  overtime: { percent: number; hours: number }[];
  night_hours: number;
  absences: number;
  lates: number;
}

const DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const BANDS = [120, 130, 140, 150];

const askTime = async (plug: string, task: string, params: Fields) =>
  rows(accepted(await ask({ plug, package: 'timeattendance', task, ...params })));

/** The punches of some days, "YYYY-MM-DD", both included; the most of a big company's only where one worker is named. */
export async function listAttendance(date_from: string, date_to: string, worker?: number): Promise<AttendancePunch[]> {
  const whose: Fields = worker ? { worker_id: worker } : {};
  const found = await askTime('Attendance', 'list', { start: 0, limit: 500, query: '', date_from, date_to, ...whose });
  return found.map((row) => ({
    id: integer(row.id),
    worker_id: integer(row.worker_id),
    fullname: text(row.fullname),
    matricule: text(row.matricule),
    service_name: text(row.service_name),
    team_name: text(row.team_name),
    punch_time: text(row.punch_time),
    io_type: text(row.io_type),
    source: text(row.source),
  }));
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
  return (await askTime('Workers', 'list', asked)).map((row) => ({
    id: integer(row.id),
    fullname: text(row.fullname),
    matricule: text(row.matricule),
    badge_number: text(row.badge_number),
    service_name: text(row.service_name),
  }));
}

/** Of the week that begins on that Monday, "YYYY-MM-DD". */
export async function getWeeklyTimesheet(week_start: string): Promise<TimesheetRow[]> {
  const found = await askTime('Reports', 'weekly', { week_start, service_id: 0, team_id: 0, worker_id: 0 });
  return found.map((row) => ({
    worker_id: integer(row.worker_id),
    fullname: text(row.fullname),
    matricule: text(row.matricule),
    team_name: text(row.team_name),
    total_hours: number(row.total_hours),
    hours: DAYS.map((day) => number(row[`${day}_hours`])),
    overtime: BANDS.map((percent) => ({ percent, hours: number(row[`overtime_${percent}`]) })),
    night_hours: number(row.night_hours),
    absences: number(row.absences),
    lates: number(row.lates),
  }));
}
