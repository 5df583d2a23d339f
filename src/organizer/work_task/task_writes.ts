/** What is done to a task whose colleagues may have done it meanwhile. */
import { Refused } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';
import { changeRecord, removeRecord } from '@/core/state/record_writes';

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
import { isClosed } from '../shared/work_looks';

/**
 * A step of a task's life, whose outcome `reached` tells. Sent again by itself half a minute later, it would take back what a
 * colleague has done since. `isOvertaken` says of the task as it is by now that the user would not have taken the step.
 */
const step = <State extends object>(
  id: number,
  reached: State,
  read: (task: OrganizerTask) => State,
  send: () => Promise<void>,
  isOvertaken: (now: OrganizerTask) => boolean = () => false,
) => {
  let now: OrganizerTask | null;
  return changeRecord<State>({
    // Of the states that were chosen for one task the last stays, whichever is answered first.
    of: `${id} ${Object.keys(reached).join()}`,
    was: {},
    edited: reached,
    async read() {
      now = await getTask(id);
      return now && read(now);
    },
    async send() {
      if (now && isOvertaken(now)) throw new Refused('This has been changed meanwhile');
      await send();
    },
  });
};

/** `shown` is the task that the user sees: he doesn't mean to reopen one that a colleague has finished since. */
export const moveTo = (shown: OrganizerTask, status: number) =>
  step(
    shown.id,
    { status },
    ({ status: now }) => ({ status: now }),
    () => moveTask(shown.id, status),
    (now) => now.status !== status && isClosed(now.status) && !isClosed(shown.status),
  );

export const bringTo = (id: number, progress: number) =>
  step(
    id,
    { progress },
    ({ progress: now }) => ({ progress: now }),
    () => setTaskProgress(id, progress),
  );

/** Nor does he mean to approve one that a colleague has reopened since. */
export const validate = (shown: OrganizerTask) =>
  step(
    shown.id,
    { isValidated: true },
    ({ validated_at }) => ({ isValidated: validated_at !== '' }),
    () => validateTask(shown.id),
    (now) => !isClosed(now.status) && isClosed(shown.status),
  );

/** The server only knows how to turn a tick, which would take a colleague's back. */
export const tick = (taskId: number, itemId: number, done: boolean) =>
  changeRecord<{ done: boolean }>({
    of: itemId,
    was: { done: !done },
    edited: { done },
    read: async () => (await getTask(taskId))?.checklist.find(({ id }) => id === itemId),
    async send(_, now) {
      if (now.done !== done) await toggleCheckItem(itemId);
    },
  });

export const removeTask = (id: number, known: Known) =>
  removeRecord(
    () => deleteTask(id, known),
    () => getTask(id),
  );

/** Takes a line of its checklist, or a comment, from a task. */
export const removePart = (taskId: number, list: 'checklist' | 'comments', partId: number) =>
  removeRecord(
    () => (list === 'checklist' ? deleteCheckItem(partId) : deleteComment(partId)),
    async () => (await getTask(taskId))?.[list].some(({ id }) => id === partId) ?? false,
  );
