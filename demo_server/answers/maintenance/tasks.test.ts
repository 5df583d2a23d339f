/*
 * Sends requests for maintenance tasks to a demo server started for a named user, and checks what
 * the answers and the list say afterwards. The first test takes one task through creation, a
 * refused update, closing and deletion. Its steps depend on their order, because the id is read
 * from the list right after creation and used from then on. The second test checks that an
 * assistant can read the list but is refused a deletion.
 */
import { start } from '../../testing';

const form = { frm: 'TasksEdit' };

function tasks(user: string) {
  const { own, ask } = start(user);
  const say = (params: Record<string, string | number>) => ask({ ...own, ...form, ...params }) as { success: boolean };
  // The list is asked for again at each call, so what it returns shows the effect of the request
  // before it.
  const list = () => (ask({ ...own, ...form, task: 'list', list_id: -99 }) as { rows: Record<string, never>[] }).rows;
  return { say, list, one: (id: number) => list().find((row) => Number(row.id) === id) };
}

test('a task is kept as it was given, and its figures follow from it', () => {
  const { say, list, one } = tasks('demo');
  const before = list().length;
  // Two vehicles, each between asterisks. The first name holds a comma of its own, so cutting the
  // text at bare commas would give three pieces instead of the total of 2 expected below. One of
  // the two ends in 1, which agrees with a rate of 50.
  const vehlist = '*101|LT 101, red|5|North|1*,*102|LT 102|0|North|0*';
  expect(say({ task: 'new', schedule_name: 'Oil', dest_type: 1, date_issue: '2026-03-12', vehlist }).success).toBe(
    true,
  );
  const added = list().at(-1)!;
  const id = Number(added.id);
  expect(list()).toHaveLength(before + 1);
  expect(added).toMatchObject({ schedule_name: 'Oil', total: 2, rate: 50, close: 0, vehlist });
  // The refused update also carried dest_type 0, so the next line proves that nothing of it was
  // stored.
  expect(say({ task: 'update', id, schedule_name: 'Oil', dest_type: 0, odometer_issue: 0 }).success).toBe(false);
  expect(one(id)).toMatchObject({ dest_type: 1, date_issue: '2026-03-12 00:00:00' });
  say({ task: 'close', id, report: 'Done' });
  expect(one(id)).toMatchObject({ close: 1, rate: 100 });
  say({ task: 'delete', id });
  expect(one(id)).toBeUndefined();
});

test('who only looks changes no task', () => {
  const { say, list } = tasks('assistant');
  expect(list().length).toBeGreaterThan(10);
  expect(say({ task: 'delete', id: Number(list()[0]!.id) }).success).toBe(false);
});
