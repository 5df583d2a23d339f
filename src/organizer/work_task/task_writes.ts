/** What is done to a task whose colleagues may have done it meanwhile. */
import { changeRecord, removeRecord } from '@/core/state/record_writes';

import { deleteCheckItem, deleteComment, deleteTask, getTask, toggleCheckItem } from '../api/work_tasks';

/** The server only knows how to turn a tick, which would take a colleague's back. */
export const tick = (taskId: number, itemId: number, done: boolean) =>
  changeRecord<{ done: boolean }>({
    was: { done: !done },
    edited: { done },
    read: async () => (await getTask(taskId))?.checklist.find(({ id }) => id === itemId),
    async send(_, now) {
      if (now.done !== done) await toggleCheckItem(itemId);
    },
  });

export const removeTask = (id: number) =>
  removeRecord(
    () => deleteTask(id),
    () => getTask(id),
  );

/** Takes a line of its checklist, or a comment, from a task. */
export const removePart = (taskId: number, list: 'checklist' | 'comments', partId: number) =>
  removeRecord(
    () => (list === 'checklist' ? deleteCheckItem(partId) : deleteComment(partId)),
    async () => (await getTask(taskId))?.[list].some(({ id }) => id === partId) ?? false,
  );
