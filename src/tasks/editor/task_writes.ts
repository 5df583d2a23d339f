/** How a task is changed, completed and deleted that colleagues work on, too. */
import { gotNoAnswer } from '@/core/server/replies';
import { isSame } from '@/core/state/likeness';
import type { Unanswered } from '@/core/state/merging';
import { changeRecord, recordMaker, removeRecord } from '@/core/state/record_writes';
import { firstRead, soon } from '@/core/state/soon';

import {
  closeTask,
  createCategory,
  createTask,
  deleteTask,
  getTask,
  listCategories,
  listTasks,
  reopenTask,
  updateTask,
  type MaintenanceTask,
  type TaskFields,
} from '../api/tasks';
import { buildVehlist, parseVehlist } from '../api/vehlist';
import { addressesIn, numbersIn } from '../recipients/recipients';
import { dayIn } from '../shared/metrics';

/** What only makes sense together, such as a threshold and its trigger, is one part; a list is a list. */
function partsOf(task: TaskFields) {
  const { dest_type, date_issue, odometer_issue, enghours, abs_mode } = task;
  const { schedule_name, details, responsible, list_id } = task;
  return {
    schedule_name,
    details,
    responsible,
    list_id,
    due: { dest_type, day: dayIn(date_issue), odometer_issue, enghours, abs_mode },
    addresses: addressesIn(task.maillist),
    numbers: numbersIn(task.sms1, task.sms2),
    vehicles: parseVehlist(task.vehlist).map(({ id }) => id),
  };
}

type Parts = ReturnType<typeof partsOf>;

/** The whole record. What stayed as it is `now` goes back as it came. */
function taskOf(parts: Parts, edited: TaskFields, now: TaskFields): TaskFields {
  const stored = partsOf(now);
  const stays = (name: keyof Parts) => isSame(parts[name], stored[name]);
  const { dest_type, date_issue, odometer_issue, enghours, abs_mode } = stays('due') ? now : edited;
  const { schedule_name, details, responsible, list_id } = parts;
  // Whether a vehicle's part is done, the server knows best.
  const vehicles = new Map([edited, now].flatMap(({ vehlist }) => parseVehlist(vehlist)).map((one) => [one.id, one]));
  return {
    schedule_name,
    details,
    responsible,
    list_id,
    dest_type,
    date_issue,
    odometer_issue,
    enghours,
    abs_mode,
    maillist: stays('addresses') ? now.maillist : parts.addresses.join(';'),
    sms1: stays('numbers') ? now.sms1 : parts.numbers.join(','),
    sms2: stays('numbers') ? now.sms2 : '',
    vehlist: stays('vehicles') ? now.vehlist : buildVehlist(parts.vehicles.flatMap((id) => vehicles.get(id) ?? [])),
  };
}

/** Whether it falls due at another time than it did. */
export const isMoved = (was: TaskFields, edited: TaskFields) => !isSame(partsOf(was).due, partsOf(edited).due);

/** `was` is what the form would have sent when it opened. */
export async function changeTask(id: number, was: TaskFields, edited: TaskFields, sent: Unanswered) {
  let now = was;
  await changeRecord({
    of: id,
    was: partsOf(was),
    edited: partsOf(edited),
    async read() {
      const task = await getTask(id);
      if (task) now = task;
      return task && partsOf(task);
    },
    send: (parts) => updateTask(id, taskOf(parts, edited, now)),
    sent,
  });
}

/** Gives the task where a colleague has completed it already: what he has reported is not replaced. */
export async function completeTask(id: number, report: string) {
  let theirs: Partial<MaintenanceTask> | undefined;
  await turn(id, 1, async (now) => {
    if (now.close !== 1) await closeTask(id, report);
    // With the same report it may be his own, whose answer was lost.
    else if (now.report?.trim() !== report.trim()) theirs = now;
  });
  return theirs;
}

export const openAgain = (id: number) => turn(id, 0, () => reopenTask(id));

const turn = (id: number, close: number, send: (now: Partial<MaintenanceTask>) => Promise<void>) =>
  changeRecord<Partial<MaintenanceTask>>({
    of: id,
    was: {},
    edited: { close },
    read: () => getTask(id),
    send: (_, now) => send(now),
  });

export const removeTask = (id: number) =>
  removeRecord(
    () => deleteTask(id),
    () => getTask(id),
  );

/** One of that name is enough, such as that of an earlier try whose answer was lost. */
export async function addCategory(name: string) {
  const isThere = async () => (await listCategories()).some((category) => category.name === name);
  if (await firstRead(isThere())) return;
  await createCategory(name).catch(async (failure: unknown) => {
    if (!gotNoAnswer(failure) || !(await soon(isThere()))) throw failure;
  });
}

/** Makes one task of the wizard's, however often that is tried. */
export function taskMaker() {
  // A date comes back in another way than it was sent.
  const list = async () => (await listTasks()).map(({ date_issue: _, ...task }) => task);
  const make = recordMaker(list);
  return (task: TaskFields) => make(task, createTask, ({ id, ...fields }) => updateTask(id, fields));
}
