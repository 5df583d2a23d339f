import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { Refused } from '@/core/server/replies';
import { useWrite } from '@/core/state/write';
import { Empty, IconButton, SaveBar, Screen, Text, UI_GLYPHS, useAskBeforeLeaving, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { MaintenanceTask } from '../api/tasks';
import { Completion } from './completion';
import { TaskFields } from './task_fields';
import { useTaskForm, type TaskForm } from './task_form';
import { TaskPreview } from './task_preview';
import { changeTask, completeTask, isMoved, openAgain, removeTask } from './task_writes';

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
  const { save, remove, busy, report, completion } = useStoring(task, filled);
  return (
    <Screen
      held={busy}
      title={t('Edit task')}
      actions={<IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={remove} />}
      footer={<SaveBar saving={busy} disabled={Object.keys(filled.lacks).length > 0} onPress={save} />}
    >
      <TaskPreview metrics={filled.metrics} />
      {report ? (
        <FieldFrame label="Completion report">
          <Text>{report}</Text>
        </FieldFrame>
      ) : null}
      <TaskFields {...filled} />
      <Completion {...completion} />
    </Screen>
  );
}

function useStoring(task: MaintenanceTask, { vehicles, changed, saved, toSave, metrics }: TaskForm) {
  const t = useT();
  const { write, busy } = useWrite();
  const [opened] = useState(toSave);
  const [sent] = useState(() => new Map<string, unknown[]>());
  /** As it was completed, by whomever; undefined while it is open. */
  const [closed, setClosed] = useState<Partial<MaintenanceTask> | undefined>(task.close === 1 ? task : undefined);
  const parts = vehicles.of(vehicles.ids);
  // Where nothing is done yet, all of it is meant.
  const waiting = parts.some(({ done }) => done) ? parts.flatMap(({ tag, done }) => (done ? [] : tag)) : [];
  const name = toSave.schedule_name;
  const leaveChanges = useAskBeforeLeaving(changed, name, busy);
  const leaving = { about: name, done: saved, back: true };

  const store = (reopens = false) =>
    write(
      async () => {
        await changeTask(task.id, opened, toSave, sent);
        if (reopens) await openAgain(task.id);
      },
      { ...leaving, refused: 'Server refused the request.' },
    );
  const save = () => {
    // Nobody is reminded of a completed task. With a day that has passed, it is its record that is put right.
    if (!closed || metrics.status === 'overdue' || !isMoved(opened, toSave)) return store();
    Alert.alert(t('Reopen task'), t('This task has been completed already.'), [
      { text: t('Save'), style: 'cancel', onPress: () => store() },
      { text: t('Reopen task'), onPress: () => store(true) },
    ]);
  };
  // Neither completing nor reopening saves what else was changed.
  const turn = (work: () => Promise<unknown>) =>
    leaveChanges(() => write(work, { ...leaving, refused: 'Could not update task.' }));
  const complete = (report: string) =>
    turn(async () => {
      const theirs = await completeTask(task.id, report);
      if (!theirs) return;
      setClosed(theirs);
      throw new Refused([t('This task has been completed already.'), theirs.report].filter(Boolean).join('\n\n'));
    });
  const reopen = () => turn(() => openAgain(task.id));
  const remove = () =>
    write(() => removeTask(task.id), {
      ...leaving,
      ask: { title: t('Delete task'), text: name, accept: t('Delete'), danger: true },
      refused: 'Could not delete task.',
    });
  return {
    save,
    remove,
    busy,
    report: closed?.report,
    completion: { isDone: Boolean(closed), waiting, busy, onComplete: complete, onReopen: reopen },
  };
}
