import { askForm } from '@/core/server/form_calls';
import { api, encodeFields, type Fields } from '@/core/server/http';
import { integer, number, rows, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

/** What a task falls due by. */
export const TRIGGER = { ODOMETER: 0, DATE: 1, ENGINE_HOURS: 2 } as const;

/** What the user fills in. */
export interface TaskFields {
  schedule_name: string;
  /** A value of `TRIGGER`. */
  dest_type: number;
  /** Begins with the due day, "YYYY-MM-DD"; "" unless the task falls due on a date. */
  date_issue: string;
  /** Kilometres, 0 for the other triggers. */
  odometer_issue: number;
  /** Engine hours, 0 for the other triggers. */
  enghours: number;
  /** 1: the threshold is a reading of the counter; 0: it is still to go. */
  abs_mode: number;
  details: string;
  responsible: string;
  /** Addresses joined by ";". */
  maillist: string;
  /** Phone numbers joined by ",". Older tasks have some in the second text. */
  sms1: string;
  sms2: string;
  /** See `parseVehlist`. */
  vehlist: string;
  /** The task's category, 0 for none. */
  list_id: number;
}

export interface MaintenanceTask extends TaskFields {
  id: number;
  /** 1 once it is completed. */
  close: number;
  /** How far it has come, in per cent as the server sends it. */
  rate: number;
  date_created: string;
  /** Of how many vehicles. */
  total: number;
  /** What was done, where the server tells it. */
  report: string;
}

export interface TaskCategory {
  id: number;
  name: string;
}

/** A sub-user of the account, as somebody to write to. */
export interface TaskContact {
  id: number;
  user: string;
  fullname: string;
  email: string;
  phoneno: string;
}

const FORM = 'TasksEdit';
const ALL_CATEGORIES = -99;

/** Servers and phones refuse longer addresses, and a task can hold the names of a whole fleet, or a long report. */
const LONGEST_QUERY = 6000;

export async function listTasks(): Promise<MaintenanceTask[]> {
  return rows(await askForm(FORM, { task: 'list', list_id: ALL_CATEGORIES })).map(readTask);
}

/** The server has no question for a single one. */
export const getTask = async (id: number) => (await listTasks()).find((task) => task.id === id);

const readTask = (row: Row): MaintenanceTask => ({
  id: integer(row.id),
  schedule_name: text(row.schedule_name),
  dest_type: number(row.dest_type),
  date_issue: text(row.date_issue),
  odometer_issue: number(row.odometer_issue),
  enghours: number(row.enghours),
  abs_mode: number(row.abs_mode),
  details: text(row.details),
  responsible: text(row.responsible),
  maillist: text(row.maillist),
  sms1: text(row.sms1),
  sms2: text(row.sms2),
  vehlist: text(row.vehlist),
  list_id: integer(row.list_id),
  close: number(row.close),
  rate: number(row.rate),
  date_created: text(row.date_created),
  total: number(row.total),
  report: text(row.report),
});

export const createTask = (task: TaskFields) => send({ task: 'new', ...task }, true);

export const updateTask = (id: number, task: TaskFields) => send({ task: 'update', id, ...task }, false);

/** Completes it; the report says what was done. */
export const closeTask = (id: number, report = '') => send({ task: 'close', id, report }, false);

async function send({ task, ...fields }: Fields, once: boolean): Promise<void> {
  const chosen = { frm: FORM, task };
  const isLong = encodeFields(fields).length > LONGEST_QUERY;
  const { data } = isLong
    ? await api.post('', fields, { params: chosen, once })
    : await api.get('', { params: { ...chosen, ...fields }, once });
  accepted(data);
}

export async function reopenTask(id: number): Promise<void> {
  await askForm(FORM, { task: 'reopen', id });
}

export async function deleteTask(id: number): Promise<void> {
  await askForm(FORM, { task: 'delete', id });
}

const askCategories = async (params: Fields, once = false) =>
  accepted((await api.get('', { params: { tab: 'Calendar', ...params }, once })).data);

export async function listCategories(): Promise<TaskCategory[]> {
  return rows(await askCategories({ task: 'grp-list' })).map(({ id, name }) => ({ id: integer(id), name: text(name) }));
}

/** The reply doesn't name the new category: it is found by its name among all of them. */
export async function createCategory(name: string): Promise<void> {
  await askCategories({ task: 'grp-update', action: 'new', name }, true);
}

export async function listSubUsers(): Promise<TaskContact[]> {
  return rows(await askForm('SubUsers', { task: 'list' })).map((row) => ({
    id: integer(row.id),
    user: text(row.user),
    fullname: text(row.fullname),
    email: text(row.email),
    phoneno: text(row.phoneno),
  }));
}
