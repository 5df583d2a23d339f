/** How work tasks are labelled everywhere. */
import type { Translate } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { formatDate, readDate } from '@/core/time/days';
import { spanText } from '@/core/time/spans';

import type { OrganizerTask } from '../api/work_tasks';

const TODO = '#94a3b8';

export const TASK_STATUSES = [
  { id: 0, label: 'To do', color: TODO },
  { id: 1, label: 'In progress', color: TONES.blue },
  { id: 2, label: 'Blocked', color: TONES.amber },
  { id: 3, label: 'Done', color: TONES.green },
  { id: 4, label: 'Cancelled', color: TONES.red },
] as const;

const CLOSED_STATUSES: readonly number[] = [3, 4];

export const TASK_PRIORITIES = [
  { id: 0, label: 'Low¦priority', color: TODO },
  { id: 1, label: 'Normal¦priority', color: TONES.blue },
  { id: 2, label: 'High¦priority', color: TONES.amber },
  { id: 3, label: 'Urgent¦priority', color: TONES.red },
] as const;

export const TASK_RECURRENCES = [
  { id: 'none', label: 'No repeat' },
  { id: 'daily', label: 'Daily' },
  { id: 'weekly', label: 'Weekly' },
  { id: 'monthly', label: 'Monthly' },
] as const;

export const statusMeta = (status: number) => TASK_STATUSES.find(({ id }) => id === status) ?? TASK_STATUSES[0];

export const priorityMeta = (priority: number) =>
  TASK_PRIORITIES.find(({ id }) => id === priority) ?? TASK_PRIORITIES[1];

export const isClosed = (status: number) => CLOSED_STATUSES.includes(status);

/** Late or not. The server's own clock tells its day: the phone may stand in another time zone. */
export function isDueToday({ status, due_date, due_in_min }: OrganizerTask) {
  const due = readDate(due_date);
  if (isClosed(status) || !due || due_in_min === null) return false;
  return formatDate(due) === formatDate(new Date(due.getTime() - due_in_min * 60_000));
}

/** How long until an open task is due, or how late it is. */
export function dueOf({ status, due_in_min }: Pick<OrganizerTask, 'status' | 'due_in_min'>, t: Translate) {
  if (isClosed(status) || due_in_min === null) return null;
  const isOverdue = due_in_min < 0;
  return { label: `${t(isOverdue ? 'Overdue' : 'Due in')} ${spanText(Math.abs(due_in_min))}`, isOverdue };
}
