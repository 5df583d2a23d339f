import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/replies';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedView, SaveBar, Screen, useAskBeforeLeaving } from '@/kit';

import { createTask, getTask, updateTask, type OrganizerTask } from '../api/work_tasks';
import { draftOf, taskOf } from './task_draft';
import { TaskFields } from './task_fields';

/** Makes a work task, or changes what one is about; its status and progress change where it is shown. */
export function OrganizerTaskEditScreen({ route }: ScreenProps<'OrganizerTaskEdit'>) {
  const id = route.params?.id;
  return id ? <ExistingTask id={id} /> : <TaskForm />;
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

function TaskForm({ opened }: { opened?: OrganizerTask }) {
  const t = useT();
  const form = useDraft(opened?.id ?? 0, draftOf(opened));
  const { write, busy } = useWrite();
  useAskBeforeLeaving(form.changed, opened?.title, busy);
  const { task, lacking } = taskOf(form.values, opened);

  const save = () => {
    if (lacking) return Alert.alert(t('Tasks'), t(lacking));
    write<unknown>(() => (opened ? updateTask(opened.id, task) : createTask(task)), {
      title: t('Tasks'),
      about: task.title,
      refused: 'Failed',
      unreachable: opened ? undefined : MAY_EXIST,
      done: form.saved,
      back: true,
    });
  };

  return (
    <Screen title={t(opened ? 'Edit task' : 'New task')} footer={<SaveBar saving={busy} onPress={save} />}>
      <TaskFields form={form} opened={opened} />
    </Screen>
  );
}
