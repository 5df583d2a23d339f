/** What is done to a task whose colleagues may have done it meanwhile. */
import { changeRecord, removeRecord } from '@/core/state/record_writes';
import { thisAccount } from '@/core/state/soon';
import { oneAtATime } from '@/core/state/turns';

import {
  deleteCheckItem,
  deleteComment,
  deleteTask,
  getTask,
  moveTask,
  setTaskProgress,
  toggleCheckItem,
  validateTask,
  type OrganizerTask,
} from '../api/work_tasks';

/**
 * A step of a task's life, whose outcome `reached` tells. Sent again by itself half a minute later, it would take back what a
 * colleague has done since.
 */
const step = <State extends object>(
  id: number,
  reached: State,
  read: (task: OrganizerTask) => State,
  send: () => Promise<void>,
) => {
  const stays = thisAccount();
  return turnOf([id, ...Object.keys(reached)].join())(async () => {
    stays();
    return changeRecord<State>({
      was: {},
      edited: reached,
      async read() {
        const task = await getTask(id);
        return task && read(task);
      },
      send,
    });
  });
};

/** Of the states that were chosen for one task the last stays, whichever is answered first. */
const turns = new Map<string, ReturnType<typeof oneAtATime>>();
const turnOf = (state: string) => turns.get(state) ?? turns.set(state, oneAtATime()).get(state)!;

export const moveTo = (id: number, status: number) =>
  step(
    id,
    { status },
    ({ status: now }) => ({ status: now }),
    () => moveTask(id, status),
  );

export const bringTo = (id: number, progress: number) =>
  step(
    id,
    { progress },
    ({ progress: now }) => ({ progress: now }),
    () => setTaskProgress(id, progress),
  );

export const validate = (id: number) =>
  step(
    id,
    { isValidated: true },
    ({ validated_at }) => ({ isValidated: validated_at !== '' }),
    () => validateTask(id),
  );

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
