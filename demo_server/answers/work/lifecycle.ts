/** What each step of a task's life changes. A step that can't be taken gives the reason, in the user's language. */
import type { Say } from '../../reports/types';
import { dateText, readDate } from '../../world/clock';
import { BLOCKED, CANCELLED, FINISHED, IN_PROGRESS, isClosed, TO_DO, type WorkTask } from './types';

/**
 * Who acts, when, and with which ids and language, so that the steps below need no request. A step
 * returns undefined when it went through or had nothing to do, and otherwise the text of the
 * refusal, with the task left as it was.
 */
export interface Doer {
  /** The employee; nobody where the server acts by itself. */
  me?: number;
  now: number;
  nextId(): number;
  say: Say;
}

/**
 * Puts the newest entry first; readers of `history` get it in that order without sorting. Without
 * `me`, the entry has no author.
 */
export function note({ me, now, nextId }: Doer, task: WorkTask, action: string, detail = '') {
  task.history.unshift({ id: nextId(), by: me, at: now, action, detail });
}

export function takeOver(doer: Doer, task: WorkTask) {
  if (isClosed(task)) return doer.say('This task is closed.', 'Cette tâche est close.');
  // Refuses even the person who took it over, unlike `validate`, which lets the same person repeat
  // himself.
  if (task.takenOver)
    return doer.say('This task has been taken over already.', 'Cette tâche est déjà prise en charge.');
  task.takenOver = { by: doer.me, at: doer.now };
  // Only a waiting task starts; a blocked one keeps its status.
  if (task.status === TO_DO) task.status = IN_PROGRESS;
  // A task that nobody had goes to the one who takes it; existing assignees stay as they are.
  if (!task.assignees.length) task.assignees = [{ id: doer.me ?? 0, done: false }];
  note(doer, task, 'taken over');
  return undefined;
}

/** Whoever is one of several finishes his own part; the last of them, or anybody else, finishes the task. */
export function finish(doer: Doer, task: WorkTask) {
  // Finishing twice counts as success and adds no second history entry, so this comes before the
  // test for closed tasks.
  if (task.status === FINISHED) return undefined;
  if (isClosed(task)) return doer.say('This task is closed.', 'Cette tâche est close.');
  const mine = task.assignees.find(({ id }) => id === doer.me);
  // Those still to finish, apart from the doer. With three assignees of whom one is done, the doer
  // finds one other here, so only his own part gets marked.
  const others = task.assignees.filter((one) => one !== mine && !one.done);
  if (!mine || !others.length) {
    changeStatus(doer, task, FINISHED);
    note(doer, task, 'done');
    return undefined;
  }
  if (mine.done)
    return doer.say(
      `Your part is done; ${others.length} more to go.`,
      `Votre part est faite ; il en reste ${others.length}.`,
    );
  mine.done = true;
  note(doer, task, 'done', doer.say('own part', 'sa part'));
  return undefined;
}

export function validate(doer: Doer, task: WorkTask) {
  // A repeat by the same person passes and keeps the first time; a second person is refused.
  if (task.validated && task.validated.by === doer.me) return undefined;
  if (task.validated) return doer.say('This task has been validated already.', 'Cette tâche est déjà validée.');
  task.validated = { by: doer.me, at: doer.now };
  note(doer, task, 'validated');
  return undefined;
}

export function move(doer: Doer, task: WorkTask, status: number) {
  // The status number is the index into this list, so the order must follow the values of the
  // status constants.
  const names = [
    ...[doer.say('To do', 'À faire'), doer.say('In progress', 'En cours'), doer.say('Blocked', 'Bloquée')],
    ...[doer.say('Done', 'Terminée'), doer.say('Cancelled', 'Annulée')],
  ];
  // Catches NaN as well as numbers outside the list, since neither finds a name.
  if (!names[status]) return doer.say('There is no such status.', 'Ce statut n’existe pas.');
  if (status === task.status) return undefined;
  // Noted before the change, because the text needs the old status.
  note(doer, task, 'status', `${names[task.status]} → ${names[status]}`);
  changeStatus(doer, task, status);
  return undefined;
}

export function progressTo(doer: Doer, task: WorkTask, percent: number) {
  // The negated form refuses NaN too. Reaching 100 here does not finish the task; that takes
  // `finish` or `move`.
  if (!(percent >= 0 && percent <= 100)) return doer.say('0 to 100, please.', 'De 0 à 100, s’il vous plaît.');
  if (isClosed(task)) return doer.say('This task is closed.', 'Cette tâche est close.');
  if (percent === task.progress) return undefined;
  note(doer, task, 'progress', `${task.progress} % → ${percent} %`);
  task.progress = percent;
  if (percent > 0 && task.status === TO_DO) task.status = IN_PROGRESS;
  return undefined;
}

/**
 * Keeps progress, completion time and the assignees' marks in step with the status, so a status
 * that may finish or reopen a task has to be set here.
 */
function changeStatus({ now }: Doer, task: WorkTask, status: number) {
  const wasFinished = task.status === FINISHED;
  task.status = status;
  if (status === FINISHED) {
    task.progress = 100;
    task.completed = now;
    for (const one of task.assignees) one.done = true;
  } else if (wasFinished && status !== CANCELLED) {
    // Reopened: it has to be finished, and looked over, again.
    task.completed = task.validated = undefined;
    // Back to "to do" starts at 0, back to "in progress" at 75, and a blocked task keeps its 100.
    if (status !== BLOCKED) task.progress = status === TO_DO ? 0 : 75;
    for (const one of task.assignees) one.done = false;
  }
}

/** A finished task that repeats leaves the next one behind. */
export function following({ now, nextId }: Doer, task: WorkTask): WorkTask | undefined {
  // Subtasks don't repeat by themselves, nor does a task whose recurrence is none of these three.
  if (!['daily', 'weekly', 'monthly'].includes(task.recurrence) || task.parent) return undefined;
  const id = nextId();
  // Assignees and checklist items are copied one by one, so ticking them in the new task leaves
  // the finished one alone. The result is only returned; the caller has to add it to the tasks.
  return {
    ...task,
    id,
    status: TO_DO,
    progress: 0,
    created: now,
    completed: undefined,
    takenOver: undefined,
    validated: undefined,
    start: later(task.start, task.recurrence),
    due: later(task.due, task.recurrence),
    assignees: task.assignees.map((one) => ({ ...one, done: false })),
    checklist: task.checklist.map((item) => ({ ...item, id: nextId(), done: false })),
    comments: [],
    history: [{ id: nextId(), at: now, action: 'created', detail: '' }],
  };
}

function later(written: string, recurrence: string) {
  const at = readDate(written);
  // A task without a start or due date keeps the empty text.
  if (Number.isNaN(at)) return written;
  const date = new Date(at);
  const day = date.getDate();
  if (recurrence === 'monthly') {
    // Going to the 1st first keeps the month from overflowing: 31 January plus one month would
    // otherwise land in March. Then the day is cut to the month's last, so 31 January gives 28 or
    // 29 February.
    date.setDate(1);
    date.setMonth(date.getMonth() + 1);
    // Day 0 of the month after is the last day of this one.
    const lastDay = new Date(date.getFullYear(), date.getMonth() + 1, 0).getDate();
    date.setDate(Math.min(day, lastDay));
  } else date.setDate(day + (recurrence === 'weekly' ? 7 : 1));
  return dateText(date.getTime());
}
