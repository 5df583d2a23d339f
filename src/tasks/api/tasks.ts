import { askForm, sendForm } from '@/core/server/form_calls';
import { api, type Fields } from '@/core/server/http';
import { readPage } from '@/core/server/plug_ins';
import { fields, integer, number, rows, text, type Row } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';

/** What a task falls due by. */
export const TRIGGER = { ODOMETER: 0, DATE: 1, ENGINE_HOURS: 2 } as const;

/** What the user fills in. */
export type TaskFields = ReturnType<typeof readFilledIn>;
const readFilledIn = fields({
  schedule_name: text,
  /** A value of `TRIGGER`. */
  dest_type: number,
  /** Begins with the due day, "YYYY-MM-DD"; "" unless the task falls due on a date. */
  date_issue: text,
  /** Kilometres, 0 for the other triggers. */
  odometer_issue: number,
  /** Engine hours, 0 for the other triggers. */
  enghours: number,
  /** 1: the threshold is a reading of the counter; 0: it is still to go. */
  abs_mode: number,
  details: text,
  responsible: text,
  /** Addresses joined by ";". */
  maillist: text,
  /** Phone numbers joined by ",". Older tasks have some in the second text. */
  sms1: text,
  sms2: text,
  /** See `parseVehlist`. */
  vehlist: text,
  /** The task's category, 0 for none. */
  list_id: integer,
});

export type MaintenanceTask = ReturnType<typeof readTask>;
const readTask = (row: Row) => ({ ...readFilledIn(row), ...readState(row) });
const readState = fields({
  id: integer,
  /** 1 once it is completed. */
  close: number,
  /** How far it has come, in per cent as the server sends it. */
  rate: number,
  date_created: text,
  /** Of how many vehicles. */
  total: number,
  /** What was done, where the server tells it. */
  report: text,
});

export type TaskCategory = ReturnType<typeof readCategory>;
const readCategory = fields({ id: integer, name: text });

/** A sub-user of the account, as somebody to write to. */
export type TaskContact = ReturnType<typeof readContact>;
const readContact = fields({ id: integer, user: text, fullname: text, email: text, phoneno: text });

const FORM = 'TasksEdit';
const ALL_CATEGORIES = -99;

export async function listTasks(): Promise<MaintenanceTask[]> {
  return rows(await askForm(FORM, { task: 'list', list_id: ALL_CATEGORIES })).map(readTask);
}

/** The server has no question for a single one. */
export const getTask = async (id: number) => (await listTasks()).find((task) => task.id === id);

export const createTask = (task: TaskFields) => sendForm(FORM, { task: 'new', ...task });

export const updateTask = (id: number, task: TaskFields) => sendForm(FORM, { task: 'update', id, ...task });

/** Completes it; the report says what was done. */
export const closeTask = (id: number, report = '') => sendForm(FORM, { task: 'close', id, report });

export async function reopenTask(id: number): Promise<void> {
  await askForm(FORM, { task: 'reopen', id });
}

export async function deleteTask(id: number): Promise<void> {
  await askForm(FORM, { task: 'delete', id });
}

const askCategories = async (params: Fields, once = false) =>
  (await api.get('', { params: { tab: 'Calendar', ...params }, once })).data;

export async function listCategories(): Promise<TaskCategory[]> {
  return readPage(await askCategories({ task: 'grp-list' })).rows.map(readCategory);
}

/** The reply doesn't name the new category: it is found by its name among all of them. */
export async function createCategory(name: string): Promise<void> {
  carriedOut(await askCategories({ task: 'grp-update', action: 'new', name }, true));
}

export async function listSubUsers(): Promise<TaskContact[]> {
  return rows(await askForm('SubUsers', { task: 'list' })).map(readContact);
}
