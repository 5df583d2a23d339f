import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { formatDate, today } from '@/core/time/days';
import { numberText, readNumber } from '@/kit';

import { TRIGGER, type MaintenanceTask, type TaskFields } from '../api/tasks';
import { computeTaskMetrics, dayIn } from '../shared/metrics';

/** A task as its forms hold it. What was filled in for another trigger stays in the form, and is not saved. */
export interface TaskDraft {
  name: string;
  /** A value of `TRIGGER`. */
  trigger: number;
  /** YYYY-MM-DD. */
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

interface TriggerOption {
  value: number;
  label: string;
  glyph: GlyphName;
  color: string;
  hint: string;
}

export const TRIGGERS: readonly TriggerOption[] = [
  {
    ...{ value: TRIGGER.DATE, label: 'Date', glyph: 'calendar', color: TONES.blue },
    hint: 'Trigger on a due date (e.g. annual inspection).',
  },
  {
    ...{ value: TRIGGER.ODOMETER, label: 'Odometer', glyph: 'meter', color: TONES.darkGreen },
    hint: 'Trigger at a mileage threshold (e.g. oil change at 50,000 km).',
  },
  {
    ...{ value: TRIGGER.ENGINE_HOURS, label: 'Engine hours', glyph: 'clock', color: TONES.amber },
    hint: 'Trigger at an engine-hours threshold (e.g. 2,000 h).',
  },
];

const dayOr = (text: string | undefined, otherwise: string) => {
  const day = dayIn(text);
  return day ? formatDate(day) : otherwise;
};

/** `date` begins with the day on which it shall fall due. */
export const newDraft = (date?: string): TaskDraft => ({
  ...{ name: '', trigger: TRIGGER.DATE, due: dayOr(date, today()), odometer: '', hours: '', isAbsolute: false },
  ...{ details: '', responsible: '', category: 0, vehicles: [] },
});

export const draftOf = (task: MaintenanceTask, vehicles: readonly number[]): TaskDraft => ({
  name: task.schedule_name,
  trigger: task.dest_type,
  due: dayOr(task.date_issue, today()),
  odometer: numberText(task.odometer_issue || undefined),
  hours: numberText(task.enghours || undefined),
  isAbsolute: task.abs_mode === 1,
  details: task.details,
  responsible: task.responsible,
  category: task.list_id,
  vehicles,
});

/** Whole numbers leave "50,000" and "50.000" one reading. */
export const THRESHOLD = { whole: true, min: 1 } as const;

/** One that nobody touched stays as it is stored, be it no whole number. */
const thresholdOf = (typed: string, stored = 0) =>
  typed === numberText(stored) ? stored : (readNumber(typed, THRESHOLD).value ?? 0);

/** How the task falls due, as it is saved. */
function dueFields({ trigger, due, odometer, hours, isAbsolute }: TaskDraft, was?: MaintenanceTask) {
  const isDated = trigger === TRIGGER.DATE;
  return {
    dest_type: trigger,
    date_issue: isDated ? due : '',
    odometer_issue: trigger === TRIGGER.ODOMETER ? thresholdOf(odometer, was?.odometer_issue) : 0,
    enghours: trigger === TRIGGER.ENGINE_HOURS ? thresholdOf(hours, was?.enghours) : 0,
    abs_mode: Number(!isDated && isAbsolute),
  } satisfies Partial<TaskFields>;
}

/** The whole record; its other texts are made elsewhere. */
export const toSave = (
  draft: TaskDraft,
  texts: Pick<TaskFields, 'vehlist' | 'maillist' | 'sms1' | 'sms2'>,
  was?: MaintenanceTask,
): TaskFields => ({
  schedule_name: draft.name.trim(),
  ...dueFields(draft, was),
  details: draft.details.trim(),
  responsible: draft.responsible.trim(),
  list_id: draft.category,
  ...texts,
});

/** What keeps the draft from being saved: texts for `t`. */
export interface Lacks {
  name?: string;
  threshold?: string;
  vehicles?: string;
}

export function lacksOf(draft: TaskDraft, was?: MaintenanceTask): Lacks {
  const { dest_type, odometer_issue, enghours } = dueFields(draft, was);
  const lacks: Lacks = {};
  if (!draft.name.trim()) lacks.name = 'Task name is required';
  if (dest_type === TRIGGER.ODOMETER && odometer_issue <= 0) lacks.threshold = 'Odometer threshold is required';
  if (dest_type === TRIGGER.ENGINE_HOURS && enghours <= 0) lacks.threshold = 'Engine hours threshold is required';
  if (dest_type !== TRIGGER.DATE && !draft.vehicles.length) {
    lacks.vehicles = 'Select at least one vehicle to track its counter';
  }
  return lacks;
}

/** The state that the task will be in, also while it is completed. */
export const metricsOf = (draft: TaskDraft, was?: MaintenanceTask) =>
  computeTaskMetrics({ ...was, ...dueFields(draft, was), close: 0 });
