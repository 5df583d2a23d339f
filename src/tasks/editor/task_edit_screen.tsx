import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useWrite } from '@/core/state/write';
import { Empty, IconButton, SaveBar, Screen, UI_GLYPHS, useAskBeforeLeaving, useTones } from '@/kit';

import { closeTask, deleteTask, reopenTask, updateTask, type MaintenanceTask } from '../api/tasks';
import { Completion } from './completion';
import { TaskFields } from './task_fields';
import { useTaskForm, type TaskForm } from './task_form';
import { TaskPreview } from './task_preview';

export function TaskEditScreen({ route }: ScreenProps<'TaskEdit'>) {
  const t = useT();
  // Another row that was pressed before this screen came would change its parameters below the user.
  const [task] = useState(route.params?.task);
  if (task) return <Editing task={task} />;
  return (
    <Screen title={t('Edit task')}>
      <Empty glyph="calendar" title={t('Nothing to edit')} />
    </Screen>
  );
}

function Editing({ task }: { task: MaintenanceTask }) {
  const t = useT();
  const { error } = useTones();
  const filled = useTaskForm(task);
  const { save, turn, remove, busy } = useStoring(task, filled);
  return (
    <Screen
      title={t('Edit task')}
      actions={<IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={remove} />}
      footer={<SaveBar saving={busy} disabled={Object.keys(filled.lacks).length > 0} onPress={save} />}
    >
      <TaskPreview metrics={filled.metrics} />
      <TaskFields {...filled} />
      <Completion isDone={task.close === 1} busy={busy} onTurn={turn} />
    </Screen>
  );
}

function useStoring(task: MaintenanceTask, { changed, saved, toSave }: TaskForm) {
  const t = useT();
  const { write, busy } = useWrite();
  const name = toSave.schedule_name;
  const leaveChanges = useAskBeforeLeaving(changed, name, busy);
  const leaving = { about: name, done: saved, back: true };

  const save = () =>
    write(() => updateTask(task.id, toSave), {
      ...leaving,
      refused: 'Server refused the request.',
      unreachable: 'Could not save task.',
    });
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
