/*
 * Runs the organizer through whole requests: a shared task's life, a recurring task, dates of
 * zeros, the agreement of lists and counts, and letters that become tasks. Each test starts a
 * server of its own, so what one changes does not reach the next. Where several people are needed,
 * they sign in to the same server and see each other's changes.
 */
import { start } from '../../testing';

type Row = Record<string, unknown>;
interface Reply {
  success?: boolean;
  msg?: string;
  rows: Row[];
  total: number;
  id?: number;
  created?: number;
}

/** Several people of one company before one server. */
function company() {
  const { signIn, ask, clock } = start();
  const as = (user: string) => {
    const { own } = signIn(user);
    // `params` comes last in the request and may override what stands before it; `plug` is changed
    // only to reach the mail side.
    return (task: string, params = {}, plug = 'WorkTasks') =>
      ask({ ...own, plug, package: 'organizer', task, ...params }) as Reply;
  };
  return { as, clock };
}

test('a task of several is done when the last of them is; reopened, it is to be done again', () => {
  const { as } = company();
  const [director, dispatcher, seller] = [as('demo'), as('dispatcher'), as('c.mbarga')];
  const { id } = director('new', { title: 'Wash the vans', assignees: '8,9' });
  const task = () => director('get', { id }).rows[0]!;
  const done = () => (task().assignees as Row[]).map((one) => one.done);

  expect(dispatcher('done', { id }).success).toBe(true);
  // One of two has finished, so the status stays 0 and the second mark is still open.
  expect([task().status, done()]).toEqual([0, [1, 0]]);
  expect(dispatcher('done', { id })).toMatchObject({ success: false, msg: expect.stringContaining('1') });
  seller('done', { id });
  expect(task()).toMatchObject({ status: 3, progress: 100, completed: expect.stringMatching(/^2026/) });
  director('validate', { id });
  // A validated task can no longer be taken over.
  expect(director('ack', { id }).success).toBe(false);

  // Reopening clears the completion, the validation and both people's marks, so that each has to
  // finish again.
  director('move', { id, status: 1 });
  expect(task()).toMatchObject({ status: 1, completed: '', validated_at: '' });
  expect(done()).toEqual([0, 0]);
  // Newest first. The dispatcher's second attempt and the refused takeover are absent: a refusal
  // leaves no entry.
  expect((task().activity as Row[]).map(({ action }) => action)).toEqual([
    ...['status', 'validated', 'done', 'done', 'created'],
  ]);
});

test('a monthly task of 31 January comes back on the last of February, once', () => {
  const ask = company().as('demo');
  const { id } = ask('new', { title: 'Pay the rent', due_date: '2027-01-31 09:00:00', recurrence: 'monthly' });
  ask('done', { id });
  // Finds both by title, in small letters on purpose. The new one is open and so stands before the
  // finished one; 2027 is no leap year, hence the 28th.
  const { rows } = ask('list', { query: 'pay the rent' });
  expect(rows.map(({ status, due_date }) => [status, due_date])).toEqual([
    [0, '2027-02-28 09:00:00'],
    [3, '2027-01-31 09:00:00'],
  ]);
});

test('a date of zeros is none: neither late nor before the start', () => {
  const ask = company().as('demo');
  const { id } = ask('new', { title: 'Wash', start_date: '2027-01-05', due_date: '0000-00-00 00:00:00' });
  // Had the zeros been read as a very early date, `new` would have been refused and there would be
  // no row to look at.
  expect(ask('get', { id }).rows[0]).toMatchObject({ due_in_min: null });
});

test('lists, projects, customers and statistics count the same tasks', () => {
  const ask = company().as('demo');
  // Above the default of 200, so that no row is cut off and the rows can be counted against
  // `total`.
  const all = ask('list', { limit: 300 });
  expect(all.total).toBe(all.rows.length);
  for (const [task, id, filter] of [
    ['projects_list', 'id', 'project_id'],
    ['by_client', 'client_id', 'client_id'],
  ] as const)
    for (const row of ask(task).rows) expect(ask('list', { [filter]: String(row[id]) }).total).toBe(row.total);
  // Below 3 is what is still open, since FINISHED is 3 and CANCELLED 4; what is closed is never
  // overdue.
  const overdue = all.rows.filter(
    (row) => Number(row.status) < 3 && row.due_in_min !== null && Number(row.due_in_min) < 0,
  );
  expect(ask('stats')).toMatchObject({ overdue: overdue.length });
});

test('letters become tasks once, with an answer to look over; who only looks changes nothing', () => {
  const { as } = company();
  const [ask, assistant] = [as('demo'), as('assistant')];
  const mail = (task: string, params = {}) => ask(task, params, 'WorkMail');
  const before = ask('list').total;
  const { created } = mail('ingest_now');
  expect(created).toBeGreaterThan(0);
  // The second call finds no letter left to read.
  expect(mail('ingest_now').created).toBe(0);
  expect(ask('list').total).toBe(before + created!);

  const draft = mail('draft_list').rows[0]!;
  // The refusal must leave the draft in place, or the next line could not send it.
  expect(assistant('draft_send', { id: draft.id }, 'WorkMail').success).toBe(false);
  expect(mail('draft_send', { id: draft.id }).success).toBe(true);
  expect(mail('draft_get', { id: draft.id }).rows).toEqual([]);
  expect((ask('get', { id: draft.task_id }).rows[0]!.activity as Row[])[0]).toMatchObject({ action: 'mail' });
  expect(JSON.stringify(mail('mailbox_list'))).not.toContain('password');
});
