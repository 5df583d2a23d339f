import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useDraft, type Form } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { Empty, IconButton, SaveBar, Screen, UI_GLYPHS, useAskBeforeLeaving, useTones } from '@/kit';

import { closeTask, deleteTask, reopenTask, updateTask, type MaintenanceTask } from '../api/tasks';
import { useRecipients, type Recipients } from '../recipients/use_recipients';
import { Completion } from './completion';
import { draftOf, lacksOf, metricsOf, toSave, type TaskDraft } from './task_draft';
import { TaskFields } from './task_fields';
import { TaskPreview } from './task_preview';
import { useTaskVehicles, type TaskVehicles } from './task_vehicles';

export function TaskEditScreen({ route }: ScreenProps<'TaskEdit'>) {
  const t = useT();
  const [task] = useState(route.params?.task);
  if (task) return <TaskForm task={task} />;
  return (
    <Screen title={t('Edit task')}>
      <Empty glyph="calendar" title={t('Nothing to edit')} />
    </Screen>
  );
}

function TaskForm({ task }: { task: MaintenanceTask }) {
  const t = useT();
  const { error } = useTones();
  const vehicles = useTaskVehicles(task.vehlist);
  const [opened] = useState(() => draftOf(task, vehicles.ids));
  const form = useDraft(task.id, opened);
  const recipients = useRecipients(task);
  const { save, turn, remove, busy } = useStoring(task, { form, vehicles, recipients });
  const lacks = lacksOf(form.values, task);

  return (
    <Screen
      title={t('Edit task')}
      actions={<IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={remove} />}
      footer={<SaveBar saving={busy} disabled={Object.keys(lacks).length > 0} onPress={save} />}
    >
      <TaskPreview metrics={metricsOf(form.values, task)} />
      <TaskFields form={form} vehicles={vehicles} recipients={recipients} lacks={lacks} />
      <Completion isDone={task.close === 1} busy={busy} onTurn={turn} />
    </Screen>
  );
}

interface Filled {
  form: Form<TaskDraft>;
  vehicles: TaskVehicles;
  recipients: Recipients;
}

function useStoring(task: MaintenanceTask, { form, vehicles, recipients }: Filled) {
  const t = useT();
  const { write, busy } = useWrite();
  const [isDone, setDone] = useState(false);
  const changed = form.changed || recipients.changed;
  const name = form.values.name.trim();
  const leaveChanges = useAskBeforeLeaving(!isDone && changed, name);
  const leaving = { about: name, done: () => setDone(true), back: true };

  const save = () => {
    const fields = toSave(form.values, { vehlist: vehicles.toSave(form.values.vehicles), ...recipients.toSave }, task);
    write(() => updateTask(task.id, fields), {
      ...leaving,
      refused: 'Server refused the request.',
      unreachable: 'Could not save task.',
    });
  };
  // Neither completing nor reopening saves what else was changed.
  const turn = (report: string) =>
    leaveChanges(() =>
      write(() => (task.close === 1 ? reopenTask(task.id) : closeTask(task.id, report)), {
        ...leaving,
        refused: 'Could not update task.',
        unreachable: 'Could not update task.',
      }),
    );
  const remove = () =>
    write(() => deleteTask(task.id), {
      ...leaving,
      ask: { title: t('Delete task'), text: name, accept: t('Delete'), danger: true },
      refused: 'Could not delete task.',
      unreachable: 'Could not delete task.',
    });
  return { save, turn, remove, busy };
}
