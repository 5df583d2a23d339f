/** What state a task is in, derived alike wherever it shows. The texts are French in every language. */
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { daysBetween, readDate } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';

import { TRIGGER, type MaintenanceTask } from '../api/tasks';
import { parseVehlist } from '../api/vehlist';
import { TRIGGERS } from './triggers';

export type TaskStatus = 'overdue' | 'today' | 'soon' | 'upcoming' | 'ongoing' | 'done';

export const STATUS_COLORS: Readonly<Record<TaskStatus, string>> = {
  done: '#6b7280',
  overdue: TONES.red,
  today: TONES.amber,
  soon: TONES.yellow,
  upcoming: TONES.blue,
  ongoing: TONES.darkGreen,
};

/** A task that isn't saved yet has no more than the first of these. */
type MeasuredTask = Pick<
  MaintenanceTask,
  'dest_type' | 'date_issue' | 'odometer_issue' | 'enghours' | 'abs_mode' | 'vehlist'
> &
  Partial<Pick<MaintenanceTask, 'close' | 'rate' | 'date_created'>>;

/** The live fleet, as far as it is known here. */
export interface KnownFleet {
  getVehicle(id: number): { odo?: number } | undefined;
}

export interface TaskMetrics {
  status: TaskStatus;
  label: string;
  color: string;
  /** Of what it falls due by. */
  glyph: GlyphName;
  /** How much of it is done, 0 to 100. */
  completionPct: number;
  /** How much of its time has run out, 0 to 1; undefined for an open task without a date. */
  timeProgress: number | undefined;
}

/** The day that a text of the server names, wherever it stands in it; undefined for "0000-00-00" and the like. */
export const dayIn = (text = '') => readDate(/\d{4}-\d\d-\d\d/.exec(text)?.[0]);

/** The day on which an open task falls due; undefined for one that waits for a counter. */
export const dueDay = ({ close, dest_type, date_issue }: MeasuredTask) =>
  close !== 1 && dest_type === TRIGGER.DATE ? dayIn(date_issue) : undefined;

const within = (value: number, most: number) => Math.min(most, Math.max(0, value));

/** Without the fleet nothing is overdue by its kilometres. */
export function computeTaskMetrics(task: MeasuredTask, now = fleetNow(), fleet?: KnownFleet): TaskMetrics {
  const glyph = TRIGGERS.find(({ value }) => value === task.dest_type)?.glyph ?? 'clock';
  const state = (status: TaskStatus, label: string, timeProgress?: number) => {
    const completionPct = status === 'done' ? 100 : within(task.rate ?? 0, 100);
    return { status, label, color: STATUS_COLORS[status], glyph, completionPct, timeProgress };
  };
  if (task.close === 1) return state('done', 'Terminée', 1);
  const due = dueDay(task);
  if (!due) {
    const over = kmOver(task, fleet);
    return over > 0 ? state('overdue', `En retard ${over} km`) : state('ongoing', targetOf(task));
  }

  const left = daysBetween(now, due);
  const created = dayIn(task.date_created);
  const span = created ? daysBetween(created, due) : 0;
  const spent = created && span > 0 ? daysBetween(created, now) / span : 1 - left / 30;
  const progress = within(spent, 1);
  if (left < 0) return state('overdue', `En retard ${-left}j`, progress);
  if (left === 0) return state('today', "Aujourd'hui", progress);
  return state(left <= 7 ? 'soon' : 'upcoming', `J-${left}`, progress);
}

/** How many kilometres a vehicle of the task is late, at the most. One whose part is done isn't. */
function kmOver({ dest_type, abs_mode, odometer_issue, vehlist }: MeasuredTask, fleet?: KnownFleet) {
  if (!fleet || dest_type !== TRIGGER.ODOMETER || abs_mode !== 1 || odometer_issue <= 0) return 0;
  const waiting = parseVehlist(vehlist).filter(({ done }) => !done);
  return Math.floor(Math.max(0, ...waiting.map(({ id }) => fleet.getVehicle(id)?.odo ?? 0)) - odometer_issue);
}

/** What the counter has to come to: "120000 km", or "+5000 km" for what is still to go. */
export function targetOf({ dest_type, abs_mode, odometer_issue, enghours }: MeasuredTask) {
  const sign = abs_mode === 1 ? '' : '+';
  if (dest_type === TRIGGER.ODOMETER) return `${sign}${odometer_issue} km`;
  return dest_type === TRIGGER.ENGINE_HOURS ? `${sign}${enghours} h` : 'En cours';
}

export type TaskSummary = Record<TaskStatus, number> & {
  /** Of the open tasks, as a whole number. */
  avgCompletion: number;
};

export function summarizeTasks(tasks: readonly MeasuredTask[], now: Date, fleet?: KnownFleet): TaskSummary {
  const summary = { overdue: 0, today: 0, soon: 0, upcoming: 0, ongoing: 0, done: 0, avgCompletion: 0 };
  const all = tasks.map((task) => computeTaskMetrics(task, now, fleet));
  for (const { status } of all) summary[status] += 1;
  const open = all.filter(({ status }) => status !== 'done');
  const sum = open.reduce((total, { completionPct }) => total + completionPct, 0);
  return { ...summary, avgCompletion: open.length ? Math.round(sum / open.length) : 0 };
}
