/*
 * Checks how tasks and their vehicle lists are written to and read from the server's form, with
 * the demonstration server giving the replies and recording the requests.
 */
import { Refused } from '@/core/server/replies';
import { useDemoServer } from '@/core/testing';

import { createTask, deleteTask, listTasks, TRIGGER, updateTask, type TaskFields } from './tasks';
import { buildVehlist, parseVehlist } from './vehlist';

const server = useDemoServer();

const task: TaskFields = {
  schedule_name: 'Oil',
  dest_type: TRIGGER.ODOMETER,
  date_issue: '',
  odometer_issue: 15000,
  enghours: 0,
  abs_mode: 1,
  details: '',
  responsible: '',
  maillist: '',
  sms1: '',
  sms2: '',
  vehlist: '',
  list_id: 0,
};

// A piece counts only with a numeric id and all five fields. "*7|Bus|12.5|East*" has four, so it
// is dropped without an error.
it.each([
  ['two vehicles', '*12|Truck 7|0|North|0*,*15|Van 2|980|North|1*', [12, 15]],
  ['a name with a comma, as others write it', '*12|Truck 7, red|0|North|0*,*15|Van 2|980|North|1*', [12, 15]],
  ['no stars', '7|Bus|0|East|0', [7]],
  ['a field too few', '*7|Bus|12.5|East*', []],
  ['nothing', ',,', []],
])('reads the vehicles of a task: %s', (_, vehlist, ids) => {
  expect(parseVehlist(vehlist).map(({ id }) => id)).toEqual(ids);
});

it('writes vehicles so that they read back, whatever they are called', () => {
  const vehicle = { id: 7, odometer: 12.5, done: true };
  const written = buildVehlist([{ ...vehicle, tag: 'Bus, red', group: 'East|West*' }]);
  // Comma, bar and star each become one blank, hence the two blanks in "Bus  red" and the one
  // after "West".
  expect(parseVehlist(written)).toEqual([{ ...vehicle, tag: 'Bus  red', group: 'East West ' }]);
});

it('sends the names of a whole fleet in the body, where they find room', async () => {
  server.reply('TasksEdit', { success: true });
  // 400 items of 20 characters make 8000, too long for an address, so this goes as POST; the short
  // task after it stays a GET.
  await updateTask(5, { ...task, vehlist: '*1|Truck|0|North|0*,'.repeat(400) });
  await updateTask(5, task);
  expect(server.asked('TasksEdit').map(({ method, params }) => [method, params.task, params.id])).toEqual([
    ['POST', 'update', '5'],
    ['GET', 'update', '5'],
  ]);
});

it('tells a refusal from a list without tasks, and from a change that was made', async () => {
  server.reply('TasksEdit', { success: false, message: 'No right' });
  for (const refused of [listTasks, () => createTask(task), () => deleteTask(5)])
    await expect(refused()).rejects.toEqual(new Refused('No right'));
  // A reply without rows and without a refusal is an empty list.
  server.reply('TasksEdit', {});
  expect(await listTasks()).toEqual([]);
});

it('reads numbers that come as texts', async () => {
  // Digits in a text become numbers, and what is no number, like "x", becomes 0.
  server.reply('TasksEdit', { rows: [{ id: '5', dest_type: '1', close: '1', odometer_issue: 'x' }] });
  expect(await listTasks()).toEqual([expect.objectContaining({ id: 5, dest_type: 1, close: 1, odometer_issue: 0 })]);
});
