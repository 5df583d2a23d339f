import { numberText, readNumber } from '@/kit/values/number_text';

import { DEFAULT_PRIORITY, type OrganizerTask, type WorkTaskFields } from '../api/work_tasks';

/** A task as it is typed. */
export interface TaskDraft extends Omit<WorkTaskFields, 'sla_hours' | 'reminder_min'> {
  sla_hours: string;
  reminder_min: string;
  /** Ids, in the order in which they were chosen. */
  assignees: readonly number[];
}

export const WHOLE = { min: 0, whole: true };

const NEW: TaskDraft = {
  title: '',
  description: '',
  priority: DEFAULT_PRIORITY,
  project_id: 0,
  client_id: 0,
  tags: '',
  start_date: '',
  due_date: '',
  sla_hours: '',
  reminder_min: '',
  recurrence: 'none',
  assignees: [],
};

export const newDraft = (project_id = 0): TaskDraft => ({ ...NEW, project_id });

export function draftOf(task: OrganizerTask): TaskDraft {
  const { title, description, priority, project_id, client_id, tags, start_date, due_date, recurrence } = task;
  return {
    title,
    description,
    priority,
    project_id,
    client_id,
    tags,
    start_date,
    due_date,
    recurrence,
    sla_hours: numberText(task.sla_hours || undefined),
    reminder_min: numberText(task.reminder_min || undefined),
    assignees: task.assignees.map(({ id }) => id),
  };
}

/** What a save sends, and why it can't be saved yet. `was` is what the server has. */
export function taskOf(draft: TaskDraft, was: Partial<TaskDraft>) {
  // A number that nobody touched stays what the server sent, whatever it was.
  const read = (name: 'sla_hours' | 'reminder_min') =>
    draft[name] === was[name] ? { value: Number(draft[name]), error: '' as const } : readNumber(draft[name], WHOLE);
  const [sla, reminder] = [read('sla_hours'), read('reminder_min')];
  const title = draft.title.trim();
  return {
    task: { ...draft, title, sla_hours: sla.value ?? 0, reminder_min: reminder.value ?? 0 },
    lacking: title ? sla.error || reminder.error || undefined : 'Title is required.',
  };
}
