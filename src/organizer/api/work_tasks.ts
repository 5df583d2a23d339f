/** Jobs of the back office: assigned, dated, ticked off, and commented on. */
import { flag, integer, number, record, rows, text, type Row } from '@/core/server/read';

import { PROJECT_COLOR } from './projects';
import { orgCreate, orgRead, orgReadOne, orgReadRaw, orgWrite, orgWriteOnce, type OrgPage } from './requests';

/** Somebody to whom tasks can be assigned. */
export interface OrganizerMember {
  id: number;
  fullname: string;
}

export interface TaskAssignee extends OrganizerMember {
  /** He has done his part. */
  done: boolean;
}

/** What the user fills in. */
export interface WorkTaskFields {
  title: string;
  description: string;
  /** An id of `TASK_PRIORITIES`. */
  priority: number;
  /** 0 for none, as for the customer. */
  project_id: number;
  client_id: number;
  /** Joined by ",". */
  tags: string;
  /** Texts of the server's local time, "" while there is none; so are the other dates. */
  start_date: string;
  due_date: string;
  sla_hours: number;
  reminder_min: number;
  /** An id of `TASK_RECURRENCES`. */
  recurrence: string;
}

export interface OrganizerTask extends WorkTaskFields {
  id: number;
  /** An id of `TASK_STATUSES`. */
  status: number;
  project_name: string;
  project_color: string;
  client_name: string;
  /** Per cent. */
  progress: number;
  comment_count: number;
  check_total: number;
  check_done: number;
  sub_total: number;
  /** From now, negative once it is late; null without a due date. */
  due_in_min: number | null;
  assignees: TaskAssignee[];
  created: string;
  completed: string;
  acked_at: string;
  validated_at: string;
}

export interface CheckItem {
  id: number;
  label: string;
  done: boolean;
}

export interface TaskComment {
  id: number;
  employee: string;
  created: string;
  content: string;
}

export interface TaskEvent {
  id: number;
  employee: string;
  /** A text for `t`. */
  action: string;
  detail: string;
  created: string;
}

export type Subtask = Pick<OrganizerTask, 'id' | 'title' | 'status' | 'progress'>;

export interface OrganizerTaskDetail extends OrganizerTask {
  checklist: CheckItem[];
  comments: TaskComment[];
  activity: TaskEvent[];
  subtasks: Subtask[];
}

/** How many tasks a customer has. */
export interface OrganizerClientTasks {
  /** 0 gathers the tasks without a customer. */
  client_id: number;
  client_name: string;
  total: number;
  /** Still open. */
  encours: number;
}

const PLUG = 'WorkTasks';
export const DEFAULT_PRIORITY = 1;

/** In `TasksAsked`: whatever it is. 0 means without a project, without a customer. */
export const ANY = -1;

interface TasksAsked {
  projectId: number;
  status: number;
  priority: number;
  clientId: number;
  assignee: number;
  query: string;
  limit: number;
}

export async function listTasks(asked: TasksAsked): Promise<OrgPage<OrganizerTask>> {
  const { projectId, status, priority, clientId, assignee, query, limit } = asked;
  const page = await orgRead(PLUG, 'list', {
    project_id: projectId,
    status,
    priority,
    client_id: clientId,
    assignee,
    include_sub: 0,
    query,
    start: 0,
    limit,
    sort: 'priority',
    dir: 'DESC',
  });
  return { ...page, rows: page.rows.map(readTask) };
}

export const getTask = (id: number) =>
  orgReadOne(PLUG, 'get', { id }, (row): OrganizerTaskDetail => ({
    ...readTask(row),
    checklist: rows(row.checklist).map((item) => ({
      id: integer(item.id),
      label: text(item.label),
      done: flag(item.done),
    })),
    comments: rows(row.comments).map((comment) => ({
      id: integer(comment.id),
      employee: text(comment.employee),
      created: text(comment.created),
      content: text(comment.content),
    })),
    activity: rows(row.activity).map((event) => ({
      id: integer(event.id),
      employee: text(event.employee),
      action: text(event.action),
      detail: text(event.detail),
      created: text(event.created),
    })),
    subtasks: rows(row.subtasks).map((sub) => ({
      id: integer(sub.id),
      title: text(sub.title),
      status: integer(sub.status),
      progress: number(sub.progress),
    })),
  }));

const readTask = (row: Row): OrganizerTask => ({
  id: integer(row.id),
  title: text(row.title),
  description: text(row.description),
  status: integer(row.status),
  priority: integer(row.priority, DEFAULT_PRIORITY),
  project_id: integer(row.project_id),
  project_name: text(row.project_name),
  project_color: text(row.project_color) || PROJECT_COLOR,
  client_id: integer(row.client_id),
  client_name: text(row.client_name),
  progress: number(row.progress),
  sla_hours: number(row.sla_hours),
  reminder_min: number(row.reminder_min),
  comment_count: integer(row.comment_count),
  check_total: integer(row.check_total),
  check_done: integer(row.check_done),
  sub_total: integer(row.sub_total),
  due_in_min: number(row.due_in_min, null),
  assignees: rows(row.assignees).map((one) => ({
    id: integer(one.id),
    fullname: text(one.fullname),
    done: flag(one.done),
  })),
  tags: text(row.tags),
  recurrence: text(row.recurrence) || 'none',
  start_date: text(row.start_date),
  due_date: text(row.due_date),
  created: text(row.created),
  completed: text(row.completed),
  acked_at: text(row.acked_at),
  validated_at: text(row.validated_at),
});

/** Of all tasks, whatever is listed. */
export async function getTaskStats() {
  const { overdue, dueToday } = record(await orgReadRaw(PLUG, 'stats'));
  return { overdue: integer(overdue), dueToday: integer(dueToday) };
}

export async function listMembers(): Promise<OrganizerMember[]> {
  return (await orgRead(PLUG, 'members')).rows.map(({ id, fullname }) => ({
    id: integer(id),
    fullname: text(fullname),
  }));
}

export async function listTasksByClient(): Promise<OrganizerClientTasks[]> {
  return (await orgRead(PLUG, 'by_client')).rows.map(({ client_id, client_name, total, encours }) => ({
    client_id: integer(client_id),
    client_name: text(client_name),
    total: integer(total),
    encours: integer(encours),
  }));
}

/** `assignees` are the ids of those who are to do it. */
type SentTask = WorkTaskFields & { assignees: readonly number[] };

/** Gives its id. */
export const createTask = ({ assignees, ...task }: SentTask) =>
  orgCreate(PLUG, 'new', { ...task, status: 0, parent_id: 0, source: 0, progress: 0, assignees: assignees.join(',') });

export const updateTask = (id: number, { assignees, ...task }: SentTask) =>
  orgWrite(PLUG, 'update', { id, ...task, assignees: assignees.join(',') });

export const deleteTask = (id: number) => orgWrite(PLUG, 'delete', { id });

export const moveTask = (id: number, status: number) => orgWrite(PLUG, 'move', { id, status });

/** Takes it over. Whoever comes second is refused, which must not happen to the first one's repetition. */
export const ackTask = (id: number) => orgWriteOnce(PLUG, 'ack', { id });

/** Of several people each finishes his part, once. */
export const doneTask = (id: number) => orgWriteOnce(PLUG, 'done', { id });

export const validateTask = (id: number) => orgWrite(PLUG, 'validate', { id });

export const setTaskProgress = (id: number, percent: number) =>
  orgWrite(PLUG, 'setprogress', { id, progress: percent });

export const addCheckItem = (work_id: number, label: string) =>
  orgWriteOnce(PLUG, 'check_add', { work_id, label, position: 0 });

/** A second one would take the tick back. */
export const toggleCheckItem = (id: number) => orgWriteOnce(PLUG, 'check_toggle', { id });

export const deleteCheckItem = (id: number) => orgWrite(PLUG, 'check_del', { id });

export const addComment = (work_id: number, content: string) =>
  orgWriteOnce(PLUG, 'comment_add', { work_id, content, attachment: '' });

export const deleteComment = (id: number) => orgWrite(PLUG, 'comment_del', { id });
