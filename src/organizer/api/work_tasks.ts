/** Jobs of the back office: assigned, dated, ticked off, and commented on. */
import { fields, flag, integer, listOf, number, numberOrNull, text, type Row } from '@/core/server/read';
import { answered } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';

import { tellApart } from '../shared/employee_name';
import { PROJECT_COLOR } from './projects';
import { orgCreate, orgRead, orgReadOne, orgReadRaw, orgTell, orgWrite, orgWriteOnce, type OrgPage } from './requests';

export const DEFAULT_PRIORITY = 1;

/** Somebody to whom tasks can be assigned. */
export type OrganizerMember = ReturnType<typeof readMember>;
const readMember = fields({ id: integer, fullname: text });

export type TaskAssignee = ReturnType<typeof readAssignee>;
const readAssignee = fields({
  id: integer,
  fullname: text,
  /** He has done his part. */
  done: flag,
});

/** What the user fills in. */
export type WorkTaskFields = ReturnType<typeof readFilledIn>;
const readFilledIn = fields({
  title: text,
  description: text,
  /** An id of `TASK_PRIORITIES`. */
  priority: (value) => integer(value, DEFAULT_PRIORITY),
  /** 0 for none, as for the customer. */
  project_id: integer,
  client_id: integer,
  /** Joined by ",". */
  tags: text,
  /** Texts of the server's local time, "" while there is none; so are the other dates. */
  start_date: text,
  due_date: text,
  sla_hours: number,
  reminder_min: number,
  /** An id of `TASK_RECURRENCES`. */
  recurrence: (value) => text(value) || 'none',
});

export type OrganizerTask = ReturnType<typeof readTask>;
const readTask = (row: Row) => ({ ...readFilledIn(row), ...readState(row) });
const readState = fields({
  id: integer,
  /** An id of `TASK_STATUSES`. */
  status: integer,
  project_name: text,
  project_color: (value) => text(value) || PROJECT_COLOR,
  client_name: text,
  /** Per cent. */
  progress: number,
  comment_count: integer,
  check_total: integer,
  check_done: integer,
  sub_total: integer,
  /** From now, negative once it is late; null without a due date. */
  due_in_min: numberOrNull,
  assignees: listOf(readAssignee),
  created: text,
  completed: text,
  acked_at: text,
  validated_at: text,
});

const readCheckItem = fields({ id: integer, label: text, done: flag });

const readComment = fields({ id: integer, employee: text, created: text, content: text });

const readEvent = fields({
  id: integer,
  employee: text,
  /** A text for `t`. */
  action: text,
  detail: text,
  created: text,
});

export type Subtask = ReturnType<typeof readSubtask>;
const readSubtask = fields({
  id: integer,
  title: text,
  /** An id of `TASK_STATUSES`. */
  status: integer,
  /** Per cent. */
  progress: number,
});

export type OrganizerTaskDetail = ReturnType<typeof readTaskDetail>;
const readTaskDetail = (row: Row) => ({ ...readTask(row), ...readParts(row) });
const readParts = fields({
  checklist: listOf(readCheckItem),
  comments: listOf(readComment),
  activity: listOf(readEvent),
  subtasks: listOf(readSubtask),
});

/** How many tasks a customer has. */
export type OrganizerClientTasks = ReturnType<typeof readClientTasks>;
const readClientTasks = fields({
  /** 0 gathers the tasks without a customer. */
  client_id: integer,
  client_name: text,
  total: integer,
  /** Still open. */
  encours: integer,
});

const PLUG = 'WorkTasks';

/** In `TasksAsked`: whatever it is. 0 means without a project, without a customer. */
export const ANY = -1;

interface TasksAsked {
  projectId: number;
  status: number;
  priority: number;
  clientId: number;
  assignee: number;
  query: string;
  start: number;
  limit: number;
}

export async function listTasks(asked: TasksAsked): Promise<OrgPage<OrganizerTask>> {
  const { projectId, status, priority, clientId, assignee, query, start, limit } = asked;
  const page = await orgRead(PLUG, 'list', {
    project_id: projectId,
    status,
    priority,
    client_id: clientId,
    assignee,
    include_sub: 0,
    query,
    start,
    limit,
    sort: 'priority',
    dir: 'DESC',
  });
  return { ...page, rows: page.rows.map(readTask) };
}

export const getTask = (id: number) => orgReadOne(PLUG, 'get', { id }, readTaskDetail);

const readStats = fields({ overdue: integer, dueToday: integer });

/** Of all tasks, whatever is listed. */
export const getTaskStats = async () => readStats(answered(await orgReadRaw(PLUG, 'stats')));

export const listMembers = async () => tellApart((await orgRead(PLUG, 'members')).rows.map(readMember));

export const listTasksByClient = async () => (await orgRead(PLUG, 'by_client')).rows.map(readClientTasks);

/** `assignees` are the ids of those who are to do it. */
type SentTask = WorkTaskFields & { assignees: readonly number[] };

/** Gives its id. */
export const createTask = ({ assignees, ...task }: SentTask) =>
  orgCreate(PLUG, 'new', { ...task, status: 0, parent_id: 0, source: 0, progress: 0, assignees: assignees.join(',') });

export const updateTask = (id: number, { assignees, ...task }: SentTask) =>
  orgWrite(PLUG, 'update', { id, ...task, assignees: assignees.join(',') });

/** With its subtasks. */
export const deleteTask = (id: number, _: Known) => orgWrite(PLUG, 'delete', { id });

export const moveTask = (id: number, status: number) => orgWrite(PLUG, 'move', { id, status });

/** Takes it over. Whoever comes second is refused, which must not happen to the first one's repetition. */
export const ackTask = (id: number) => orgTell(PLUG, 'ack', { id });

/** Of several people each finishes his part, once. */
export const doneTask = (id: number) => orgTell(PLUG, 'done', { id });

export const validateTask = (id: number) => orgWrite(PLUG, 'validate', { id });

export const setTaskProgress = (id: number, percent: number) =>
  orgWrite(PLUG, 'setprogress', { id, progress: percent });

export const addCheckItem = (work_id: number, label: string) =>
  orgTell(PLUG, 'check_add', { work_id, label, position: 0 });

/** A second one would take the tick back. */
export const toggleCheckItem = (id: number) => orgWriteOnce(PLUG, 'check_toggle', { id });

export const deleteCheckItem = (id: number) => orgWrite(PLUG, 'check_del', { id });

export const addComment = (work_id: number, content: string) =>
  orgTell(PLUG, 'comment_add', { work_id, content, attachment: '' });

export const deleteComment = (id: number) => orgWrite(PLUG, 'comment_del', { id });
