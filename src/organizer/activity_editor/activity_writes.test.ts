/*
 * Checks both ways of writing an activity against a demo server that keeps what it is sent. One
 * test lets a colleague's change land between opening and saving, then follows what is kept and
 * when the user is asked. The other loses the answer to a creation and counts what was made.
 */
import { useDemoServer } from '@/core/testing';

import { getFeedback, listClients, listClientVehicles, listFeedback, updateFeedback } from '../api/activities';
import { EVERYBODY } from '../api/employees';
import { EMPTY_FILTERS } from '../api/filters';
import { activityMaker, changeActivity } from './activity_writes';

const server = useDemoServer();
// The fake clock moves on by itself, 50 ms at a time, so that waits inside the awaited calls can
// end.
beforeEach(() => jest.useFakeTimers({ advanceTimers: 50 }));
afterEach(() => jest.useRealTimers());

const list = async () =>
  (
    await listFeedback({
      employeeId: EVERYBODY,
      onlyNew: false,
      query: '',
      filters: EMPTY_FILTERS,
      start: 0,
      limit: 50,
    })
  ).rows;

test('a colleague’s customer stays, and with him his vehicle', async () => {
  await server.signIn();
  const { id } = (await list())[0]!;
  // The category is split off because it is not among the fields that an update takes.
  const { category: _, ...opened } = (await getFeedback(id))!;
  const other = (await listClients()).find((client) => client.id !== opened.clientid)!;
  const vindex = (await listClientVehicles(other.id))[0]!.id;
  const theirs = { ...opened, clientid: other.id, vindex };
  await updateFeedback(id, theirs);
  const undo = jest.fn();
  const change = (edited: typeof opened) => changeActivity(id, opened, edited, { sent: new Map(), undo });
  // Only `action` differs from `opened`, so the colleague's customer and vehicle stay as they are
  // and there is nothing to ask.
  await change({ ...opened, action: 'Mine' });
  expect(undo).not.toHaveBeenCalled();
  expect(await getFeedback(id)).toMatchObject({ ...theirs, action: 'Mine' });
  // Another vehicle of the first customer brings that one back, once the user has agreed.
  undo.mockRejectedValueOnce(new Error('No'));
  // The rejection of `undo` has to reach the caller, and nothing may have been written by then.
  await expect(change({ ...opened, vindex: opened.vindex + 1 })).rejects.toThrow('No');
  expect(await getFeedback(id)).toMatchObject({ clientid: other.id });
  await change({ ...opened, vindex: opened.vindex + 1 });
  expect(server.asked('ActivitiesFeedback/update').at(-1)?.params.clientid).toBe(String(opened.clientid));
});

test('an activity is made once, though its answer is lost', async () => {
  await server.signIn();
  const [client] = await listClients();
  const make = activityMaker([client!]);
  const before = (await list()).map(({ id }) => id);
  server.demo.faults.mode = 'losing';
  await make({ clientid: client!.id, type: 4, action: 'A call & more', vindex: -1, report: 'Nobody there.' });
  // Compared with the ids from before, so that the activities already there do not count.
  expect((await list()).filter(({ id }) => !before.includes(id))).toHaveLength(1);
});
