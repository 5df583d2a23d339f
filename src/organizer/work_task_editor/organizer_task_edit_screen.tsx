import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { readPages } from '@/core/state/pages';
import { recordMaker } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedView, SaveBar, Screen, useAskBeforeLeaving } from '@/kit';

import { ANY, createTask, getTask, listTasks, updateTask, type OrganizerTask } from '../api/work_tasks';
import { draftOf, newDraft, taskOf } from './task_draft';
import { TaskFields } from './task_fields';

/** Makes a work task, or changes what one is about; its status and progress change where it is shown. */
export function OrganizerTaskEditScreen({ route }: ScreenProps<'OrganizerTaskEdit'>) {
  const { id, projectId } = route.params ?? {};
  return id ? <ExistingTask id={id} /> : <TaskForm projectId={projectId} />;
}

/** There is no form before the task was read: saving an empty one would empty the task. */
function ExistingTask({ id }: { id: number }) {
  const t = useT();
  const loaded = useLoad(id, () => getTask(id));
  if (loaded.data) return <TaskForm opened={loaded.data} />;
  return (
    <Screen title={t('Edit task')}>
      <LoadedView
        of={loaded}
        withReason
        empty={<Empty glyph="ticket" title={t('Task not found')} subtitle={t('It may have been deleted.')} />}
      />
    </Screen>
  );
}

const EVERY = { projectId: ANY, status: ANY, priority: ANY, clientId: ANY, assignee: ANY, query: '' };

/** The user waits for it before a new one is sent: mostly it comes in one piece. */
async function listAll() {
  const found = await readPages(({ start, limit }) => listTasks({ ...EVERY, start, limit }), { size: 10_000 });
  return found.map(({ assignees: _, ...task }) => task);
}

function TaskForm({ opened, projectId }: { opened?: OrganizerTask; projectId?: number }) {
  const t = useT();
  const id = opened?.id ?? 0;
  const form = useDraft(id, opened ? draftOf(opened) : newDraft(projectId), async () => {
    const now = await getTask(id);
    return now && draftOf(now);
  });
  const [make] = useState(() => recordMaker(listAll));
  const { write, busy } = useWrite();
  useAskBeforeLeaving(form.changed, opened?.title, busy);
  const { task, lacking } = taskOf(form.values, form.was);

  const save = () => {
    if (lacking) return Alert.alert(t('Tasks'), t(lacking));
    const change = () => form.store((draft, now) => updateTask(id, taskOf(draft, now).task));
    const create = () => make(task, createTask, ({ id: made, ...more }) => updateTask(made, more));
    write(opened ? change : create, {
      title: t('Tasks'),
      about: task.title,
      refused: 'Failed',
      unreachable: opened ? undefined : MAY_EXIST,
      done: form.saved,
      back: true,
    });
  };

  return (
    <Screen title={t(opened ? 'Edit task' : 'New task')} held={busy} footer={<SaveBar saving={busy} onPress={save} />}>
      <TaskFields form={form} opened={opened} />
    </Screen>
  );
}
