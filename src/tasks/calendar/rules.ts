/** Which tasks the calendar shows where. */
import type { TextKey } from '@/core/i18n';
import { addDays, formatDate } from '@/core/time/days';

import { TRIGGER, type MaintenanceTask } from '../api/tasks';
import { computeTaskMetrics, dueDay, type KnownFleet, type TaskStatus } from '../shared/metrics';

const WEEKS = 6;

/** The weeks, from Monday to Sunday, that show the month of this day: always as many, so that the page stays put. */
export function weeksOf(month: Date): Date[][] {
  const first = new Date(month.getFullYear(), month.getMonth(), 1);
  const monday = addDays(first, -((first.getDay() + 6) % 7));
  return Array.from({ length: WEEKS }, (_, week) =>
    Array.from({ length: 7 }, (__, day) => addDays(monday, week * 7 + day)),
  );
}

const isOpen = ({ close }: MaintenanceTask) => close !== 1;

export interface DueTasks {
  /** All of one day are in the same state. */
  color: string;
  tasks: MaintenanceTask[];
}

/** The open tasks by the day, "YYYY-MM-DD", on which they fall due. */
export function dueByDay(tasks: readonly MaintenanceTask[], now: Date): ReadonlyMap<string, DueTasks> {
  const days = new Map<string, DueTasks>();
  for (const task of tasks) {
    const date = dueDay(task);
    if (!date) continue;
    const day = formatDate(date);
    const due = days.get(day) ?? { color: computeTaskMetrics(task, now).color, tasks: [] };
    due.tasks.push(task);
    days.set(day, due);
  }
  return days;
}

export type CalendarTab = 'calendar' | 'all' | 'done';

/** A row of the page: a task, or words between tasks. */
export type Entry = { key: string } & ({ task: MaintenanceTask } | { heading: TextKey } | { note: TextKey });

const entriesOf = (tasks: readonly MaintenanceTask[]): Entry[] => tasks.map((task) => ({ key: `${task.id}`, task }));

/** Below the month: what falls due on the chosen day, then what waits for a counter. */
export function calendarEntries(tasks: readonly MaintenanceTask[], due: DueTasks | undefined): Entry[] {
  const counted = tasks.filter((task) => isOpen(task) && task.dest_type !== TRIGGER.DATE);
  return [
    ...(due ? entriesOf(due.tasks) : [{ key: 'none', note: 'No task on this day.' } as const]),
    ...(counted.length ? [{ key: 'counters', heading: 'Mileage / engine hours' } as const, ...entriesOf(counted)] : []),
  ];
}

/** The completed tasks, or the open ones, all or of one state. */
export function listEntries(
  tasks: readonly MaintenanceTask[],
  tab: Exclude<CalendarTab, 'calendar'>,
  status: TaskStatus | undefined,
  now: Date,
  fleet?: KnownFleet,
): Entry[] {
  if (tab === 'done') return entriesOf(tasks.filter((task) => !isOpen(task)));
  const isWanted = (task: MaintenanceTask) => !status || computeTaskMetrics(task, now, fleet).status === status;
  return entriesOf(tasks.filter((task) => isOpen(task) && isWanted(task)));
}
