import { useState } from 'react';

import { useDraft, type Form } from '@/core/state/forms';

import type { MaintenanceTask, TaskFields } from '../api/tasks';
import { NOBODY } from '../recipients/recipients';
import { useRecipients, type Recipients } from '../recipients/use_recipients';
import { useKnownFleet } from '../shared/known_fleet';
import { computeTaskMetrics, type TaskMetrics } from '../shared/metrics';
import { draftOf, fieldsOf, lacksOf, newDraft, type Lacks, type TaskDraft } from './task_draft';
import { useTaskVehicles, type TaskVehicles } from './task_vehicles';

/** A task while it is filled in, in the editor or in the wizard. */
export interface TaskForm {
  form: Form<TaskDraft>;
  vehicles: TaskVehicles;
  recipients: Recipients;
  /** Something is filled in that isn't saved. */
  changed: boolean;
  saved(): void;
  lacks: Lacks;
  toSave: TaskFields;
  /** The state that the task will be in, also while it is completed. */
  metrics: TaskMetrics;
}

/** Without a task it is a new one, and falls due on `date` at first. */
export function useTaskForm(task?: MaintenanceTask, date?: string): TaskForm {
  const vehicles = useTaskVehicles(task?.vehlist);
  const fleet = useKnownFleet();
  const form = useDraft(task?.id ?? 'new', task ? draftOf(task, vehicles.ids) : newDraft(date));
  const recipients = useRecipients(task ?? NOBODY);
  const [isSaved, setSaved] = useState(false);
  const chosen = form.values.vehicles;
  const toSave = fieldsOf(form.values, { vehlist: vehicles.toSave(chosen), ...recipients.toSave }, task);
  // What its vehicles have driven since a task was completed doesn't make that one late.
  const driven = task?.close === 1 ? undefined : fleet;
  return {
    form,
    vehicles,
    recipients,
    changed: !isSaved && (form.changed || recipients.changed),
    saved: () => setSaved(true),
    lacks: lacksOf(toSave, chosen),
    toSave,
    metrics: computeTaskMetrics({ ...task, ...toSave, close: 0 }, undefined, driven),
  };
}
