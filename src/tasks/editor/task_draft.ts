import type { TextKey } from '@/core/i18n';
import { formatDate, today } from '@/core/time/days';
import { numberText, readChanged } from '@/kit';

import { TRIGGER, type MaintenanceTask, type TaskFields } from '../api/tasks';
import { dayIn } from '../shared/metrics';

/** A task as its forms hold it. What was filled in for another trigger stays in the form, and is not saved. */
export interface TaskDraft {
  name: string;
  /** A value of `TRIGGER`. */
  trigger: number;
  /** YYYY-MM-DD, "" for a stored task that has none. */
  due: string;
  /** Kilometres and hours, as they are typed. */
  odometer: string;
  hours: string;
  /** The threshold is a reading of the counter, and not what is still to go. */
  isAbsolute: boolean;
  details: string;
  responsible: string;
  /** 0 for none. */
  category: number;
  vehicles: readonly number[];
}

const dayOrToday = (text: string | undefined) => {
  const day = dayIn(text);
  return day ? formatDate(day) : today();
};

/** `date` begins with the day on which it shall fall due. */
export const newDraft = (date?: string): TaskDraft => ({
  name: '',
  trigger: TRIGGER.DATE,
  due: dayOrToday(date),
  odometer: '',
  hours: '',
  isAbsolute: false,
  details: '',
  responsible: '',
  category: 0,
  vehicles: [],
});

export const draftOf = (task: MaintenanceTask, vehicles: readonly number[]): TaskDraft => ({
  name: task.schedule_name,
  trigger: task.dest_type,
  // Saved for another reason, a task without a date must not get one.
  due: task.dest_type === TRIGGER.DATE && !dayIn(task.date_issue) ? '' : dayOrToday(task.date_issue),
  odometer: numberText(task.odometer_issue || undefined),
  hours: numberText(task.enghours || undefined),
  isAbsolute: task.abs_mode === 1,
  details: task.details,
  responsible: task.responsible,
  category: task.list_id,
  vehicles,
});

/** "50,000" and "50.000" are both fifty thousand. */
export const THRESHOLD = { min: 0, thousands: true } as const;

const thresholdOf = (typed: string, stored = 0) => readChanged(typed, stored, THRESHOLD).value;

/** The whole record. `texts` are made elsewhere; `was` is the task as it is stored. */
export function fieldsOf(
  draft: TaskDraft,
  texts: Pick<TaskFields, 'vehlist' | 'maillist' | 'sms1' | 'sms2'>,
  was?: MaintenanceTask,
): TaskFields {
  const { trigger, odometer, hours } = draft;
  const isDated = trigger === TRIGGER.DATE;
  return {
    schedule_name: draft.name.trim(),
    dest_type: trigger,
    date_issue: isDated ? draft.due : '',
    odometer_issue: trigger === TRIGGER.ODOMETER ? thresholdOf(odometer, was?.odometer_issue) : 0,
    enghours: trigger === TRIGGER.ENGINE_HOURS ? thresholdOf(hours, was?.enghours) : 0,
    abs_mode: Number(!isDated && draft.isAbsolute),
    details: draft.details.trim(),
    responsible: draft.responsible.trim(),
    list_id: draft.category,
    ...texts,
  };
}

/** What keeps a task from being saved: texts for `t`. */
export interface Lacks {
  name?: TextKey;
  threshold?: TextKey;
  vehicles?: TextKey;
}

export function lacksOf(task: TaskFields, vehicles: readonly number[]): Lacks {
  const { schedule_name, dest_type, odometer_issue, enghours } = task;
  const lacks: Lacks = {};
  if (!schedule_name) lacks.name = 'Task name is required';
  if (dest_type === TRIGGER.ODOMETER && odometer_issue <= 0) lacks.threshold = 'Odometer threshold is required';
  if (dest_type === TRIGGER.ENGINE_HOURS && enghours <= 0) lacks.threshold = 'Engine hours threshold is required';
  if (dest_type !== TRIGGER.DATE && !vehicles.length) {
    lacks.vehicles = 'Select at least one vehicle to track its counter';
  }
  return lacks;
}
