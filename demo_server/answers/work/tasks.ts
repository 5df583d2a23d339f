/*
 * Answers the organizer's requests about tasks: lists, counts, edits, steps in a task's life,
 * checklists and comments. What changes a task goes through `managing` and then mostly through
 * `onTask` or `onPart`, which find the task, run the given step and turn a returned text into a
 * refusal; undefined means that it went well. The rules of a task's life are in `lifecycle`, the
 * shape of the rows in `rows`. All of them work on the one `Work` object of the fleet, whose tasks
 * are changed in place, so a step must check everything before it writes anything.
 */
import type { Answers, Context } from '../../context';
import { refused } from '../../context';
import { sayIn } from '../../reports/request';
import { readDate } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { DONE, managing } from '../messaging/records';
import { staffOf } from '../organizer/staff';
import { finish, following, move, note, progressTo, takeOver, validate, type Doer } from './lifecycle';
import { isDueToday, isOverdue, rowMaker, topTasks } from './rows';
import { workOf } from './seed';
import { FINISHED, isClosed, NORMAL, TO_DO, type WorkTask } from './types';

/**
 * What a step needs to know of the request. `me` is 0 for a user without an id, the account's main
 * user. `nextId` is handed over as a bare function, so it must not rely on `world` being its
 * `this`.
 */
export const doerOf = ({ user, now, world, session }: Context): Doer => ({
  me: user?.id ?? 0,
  now,
  nextId: world.nextId,
  say: sayIn(session.language),
});

const missing = (context: Context) =>
  refused(doerOf(context).say('This task does not exist any more.', 'Cette tâche n’existe plus.'));

/** A step in the life of the task that `id` names, or that `work_id` does for what belongs to one. */
const onTask = (work: (doer: Doer, task: WorkTask, context: Context) => string | undefined) =>
  managing((context) => {
    // `work_id` goes first: where a request is about something that belongs to a task, that is the
    // parameter that names the task.
    const id = Number(context.params.work_id ?? context.params.id);
    const task = workOf(context.fleet).tasks.find((one) => one.id === id);
    if (!task) return missing(context);
    // Read before the step runs, because the step changes this same object.
    const wasFinished = task.status === FINISHED;
    const doer = doerOf(context);
    const refusal = work(doer, task, context);
    if (refusal !== undefined) return refused(refusal);
    // Only the passage into FINISHED calls for a successor. A step on a task that was finished
    // already, such as an edit or a validation, must not make a second one.
    const next = !wasFinished && task.status === FINISHED ? following(doer, task) : undefined;
    if (next) workOf(context.fleet).tasks.push(next);
    return DONE;
  });

/** The same for a line of its checklist, or a comment, that `id` names by itself. */
const onPart = (
  list: 'checklist' | 'comments',
  work: (doer: Doer, task: WorkTask, at: number) => string | undefined | void,
) =>
  managing((context) => {
    // A part is sought through all tasks by its id alone, which works because the ids come from
    // the world's one counter.
    const isIt = ({ id }: { id: number }) => id === Number(context.params.id);
    const task = workOf(context.fleet).tasks.find((one) => one[list].some(isIt));
    if (!task) return missing(context);
    // The position cannot be -1 here, as the task was found by having this very part.
    const refusal = work(doerOf(context), task, task[list].findIndex(isIt));
    return refusal ? refused(refusal) : DONE;
  });

function list(context: Context) {
  const { params, fleet } = context;
  // Missing or empty means -1, which lets everything through. The text "0" is not empty and stays
  // 0, so one can ask for the tasks without a customer or project, or for status 0.
  const asked = (name: string) => {
    const value = Number(params[name] || -1);
    return (held: number) => value === -1 || held === value;
  };
  const [project, status, priority] = [asked('project_id'), asked('status'), asked('priority')];
  // `assignee(-1)` below holds only when no assignee was asked for. Without it, tasks that nobody
  // is assigned to would drop out of the unfiltered list, since `some` of nothing is false.
  const [customer, assignee] = [asked('client_id'), asked('assignee')];
  const query = params.query?.trim().toLowerCase() ?? '';
  // The customers' names are looked up only for a search. With an empty query every text matches,
  // so nothing is lost.
  const names = new Map(query ? customersOf(fleet).map(({ id, name }) => [id, name]) : []);
  const found = (params.include_sub === '1' ? workOf(fleet).tasks : topTasks(context)).filter(
    (task) =>
      project(task.project) &&
      status(task.status) &&
      priority(task.priority) &&
      customer(task.customer) &&
      (assignee(-1) || task.assignees.some(({ id }) => assignee(id))) &&
      [task.title, task.description, task.tags, names.get(task.customer) ?? ''].some((text) =>
        text.toLowerCase().includes(query),
      ),
  );
  // What is still to be done first; among equals what is due soonest.
  const due = (task: WorkTask) => readDate(task.due) || Infinity;
  // Urgent first unless ASC is asked for: with -1, URGENT against NORMAL gives -1 * (3 - 1) = -2,
  // which puts the urgent one ahead.
  const down = params.dir === 'ASC' ? 1 : -1;
  // Equal dates are tested before subtracting, because two tasks without a date would give
  // Infinity - Infinity, which is NaN and no order. Among those the newer id comes first.
  found.sort(
    (a, b) =>
      Number(isClosed(a)) - Number(isClosed(b)) ||
      down * (a.priority - b.priority) ||
      (due(a) === due(b) ? b.id - a.id : due(a) - due(b)),
  );
  const start = Number(params.start) || 0;
  // `total` is counted before this cut, so the caller can tell how many pages there are. A limit
  // of 0 or none gives 200.
  const rows = found.slice(start, start + (Number(params.limit) || 200));
  return { rows: rows.map(rowMaker(context).short), total: found.length };
}

/** A customer's tasks; those of nobody are counted under 0, with no name. */
function byCustomer(context: Context) {
  const tasks = topTasks(context);
  const names = new Map(customersOf(context.fleet).map(({ id, name }) => [id, name]));
  // Counts the same top tasks as the plain list does, so that a customer's total agrees with the
  // list filtered by that customer.
  return {
    rows: [...new Set(tasks.map(({ customer }) => customer))]
      .map((id) => ({
        client_id: id,
        client_name: names.get(id) ?? null,
        total: tasks.filter(({ customer }) => customer === id).length,
        encours: tasks.filter((task) => task.customer === id && !isClosed(task)).length,
      }))
      .sort((a, b) => b.encours - a.encours),
  };
}

/** What the editor writes. Whoever is named for the first time has not finished his part. */
function readTask({ params }: Context, old?: WorkTask) {
  // A missing parameter leaves `ids` undefined and keeps the old assignees, while an empty one
  // clears them. The filter drops empty pieces, so "8,,9" gives 8 and 9, but it keeps "0". The
  // other fields fall back to their defaults and not to the old values, so an update has to carry
  // the whole form.
  const ids = params.assignees?.split(',').filter(Boolean).map(Number);
  return {
    title: params.title?.trim() ?? '',
    description: params.description ?? '',
    priority: Number(params.priority ?? NORMAL),
    project: Number(params.project_id) || 0,
    customer: Number(params.client_id) || 0,
    tags: params.tags ?? '',
    start: params.start_date ?? '',
    due: params.due_date ?? '',
    slaHours: Number(params.sla_hours) || 0,
    reminder: Number(params.reminder_min) || 0,
    recurrence: params.recurrence || 'none',
    assignees:
      ids?.map((id) => ({ id, done: old?.assignees.some((one) => one.id === id && one.done) ?? false })) ??
      old?.assignees ??
      [],
  };
}

function wrongIn({ title, start, due }: ReturnType<typeof readTask>, { say }: Doer) {
  if (!title) return say('A task needs a title.', 'Une tâche a besoin d’un titre.');
  // Must be false when either date is lacking, as it is with NaN. A missing due date read as 0
  // would lie before any start and be refused.
  if (readDate(due) < readDate(start)) return say('It would be due before it starts.', 'L’échéance précède le début.');
  return undefined;
}

function create(context: Context) {
  const { params, fleet } = context;
  const doer = doerOf(context);
  const given = readTask(context);
  const wrong = wrongIn(given, doer);
  if (wrong) return refused(wrong);
  const task: WorkTask = {
    ...given,
    id: doer.nextId(),
    status: Number(params.status) || TO_DO,
    progress: Number(params.progress) || 0,
    parent: Number(params.parent_id) || 0,
    source: Number(params.source) || 0,
    created: doer.now,
    checklist: [],
    comments: [],
    history: [],
  };
  // Puts the first entry into the history, before the task can be seen by others.
  note(doer, task, 'created');
  workOf(fleet).tasks.push(task);
  return { ...DONE, id: task.id };
}

export const taskAnswers: Answers = {
  'plug/WorkTasks/list': list,
  'plug/WorkTasks/get': (context) => {
    // An unknown id gives no rows instead of a refusal, as this is a mere look and does not pass
    // through `onTask`.
    const task = workOf(context.fleet).tasks.find(({ id }) => id === Number(context.params.id));
    return { rows: task ? [rowMaker(context).whole(task)] : [] };
  },
  'plug/WorkTasks/stats': (context) => ({
    success: true,
    overdue: topTasks(context).filter((task) => isOverdue(task, context.now)).length,
    dueToday: topTasks(context).filter((task) => isDueToday(task, context.now)).length,
  }),
  'plug/WorkTasks/members': (context) => ({ rows: staffOf(context).map(({ id, fullname }) => ({ id, fullname })) }),
  'plug/WorkTasks/by_client': byCustomer,

  'plug/WorkTasks/new': managing(create),
  'plug/WorkTasks/update': onTask((doer, task, context) => {
    // The old task is passed along so that those who have done their part stay done when the
    // editor saves the same people again.
    const given = readTask(context, task);
    const wrong = wrongIn(given, doer);
    if (wrong) return wrong;
    // Status, progress, checklist, comments and history are not among the given fields and so
    // survive the edit.
    Object.assign(task, given);
    note(doer, task, 'updated');
    return undefined;
  }),
  'plug/WorkTasks/delete': onTask((_doer, task, { fleet }) => {
    const work = workOf(fleet);
    // Takes the tasks directly below along. The array is replaced, not emptied, so others must ask
    // `workOf` again and not keep the old one.
    work.tasks = work.tasks.filter((one) => one !== task && one.parent !== task.id);
    work.drafts = work.drafts.filter((draft) => draft.task !== task.id);
    return undefined;
  }),
  'plug/WorkTasks/ack': onTask(takeOver),
  'plug/WorkTasks/done': onTask(finish),
  'plug/WorkTasks/validate': onTask(validate),
  'plug/WorkTasks/move': onTask((doer, task, { params }) => move(doer, task, Number(params.status))),
  'plug/WorkTasks/setprogress': onTask((doer, task, { params }) => progressTo(doer, task, Number(params.progress))),

  'plug/WorkTasks/check_add': onTask((doer, task, { params }) => {
    if (!params.label?.trim()) return doer.say('Nothing was written.', 'Rien n’a été écrit.');
    task.checklist.push({ id: doer.nextId(), label: params.label, done: false });
    return undefined;
  }),
  'plug/WorkTasks/check_toggle': onPart('checklist', (doer, task, at) => {
    const item = task.checklist[at]!;
    item.done = !item.done;
    // Only ticking is noted; taking the tick away leaves no trace in the history.
    if (item.done) note(doer, task, 'checklist', item.label);
  }),
  'plug/WorkTasks/check_del': onPart('checklist', (_doer, task, at) => void task.checklist.splice(at, 1)),
  'plug/WorkTasks/comment_add': onTask((doer, task, { params }) => {
    if (!params.content?.trim()) return doer.say('Nothing was written.', 'Rien n’a été écrit.');
    const { content, attachment = '' } = params;
    task.comments.push({ id: doer.nextId(), by: doer.me, at: doer.now, content, attachment });
    return undefined;
  }),
  'plug/WorkTasks/comment_del': onPart('comments', (doer, task, at) => {
    // The account's main user may delete what others wrote.
    if (doer.me && task.comments[at]!.by !== doer.me)
      return doer.say('Only its author can delete a comment.', 'Seul son auteur peut supprimer un commentaire.');
    // `void` hides the removed comments that `splice` returns; `onPart` would take that array for
    // a refusal.
    return void task.comments.splice(at, 1);
  }),
};
