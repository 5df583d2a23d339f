/*
 * Checks the customer back office from sign-in to effect: what an administrator changes must show
 * in billing and decide whether the customer can sign in, and rights must differ between operator,
 * partner, staff and ordinary customer. The steps in each test build on one another, since they
 * run against one shared world.
 */
import { start } from '../../testing';

type Reply = { success?: boolean; msg?: string; totalCount: number; rows: Record<string, string | number>[] };

/**
 * Signs a user in and returns two ways of asking under that session. Pass an opened world to let
 * several users act on the same data; without it a fresh one starts.
 */
function office(user: string, opened = start()) {
  const { own } = opened.signIn(user);
  const asking = (name: string) => (plug: string, task: string, params: object) =>
    opened.ask({ ...own, plug, package: name, task, ...params }) as Reply;
  return { opened, ask: asking('customers'), bill: asking('manager') };
}

test('what the back office changes is billed so, and decides who signs in', () => {
  const { ask, bill, opened } = office('admin');
  const [account] = ask('CustomerEdit', 'get', { id: 1002 }).rows;
  // Starts from the fetched row because update empties the fields that are not sent.
  const changed = { ...account, cmpname: 'Aaron Pharma', country: 'TD', packageid: 3, active: 0, identifier: 'aaron' };
  expect(ask('CustomerEdit', 'update', changed).success).toBe(true);
  const [billed] = bill('Customers', 'list', { query: 'aaron pharma' }).rows;
  expect(billed).toMatchObject({ id: 1002, country: 'Chad', pkgname: 'Flotte Pro', active: 0 });
  expect(opened.signIn('aaron').reply).toMatchObject({ errors: { msg: 'locked' } });
  // Active again but past its deadline, so the reason for refusal must change from locked to
  // expired.
  ask('CustomerEdit', 'update', { ...changed, active: 1, is_expire: 1, expire: '2020-01-01' });
  expect(opened.signIn('aaron').reply).toMatchObject({ errors: { msg: 'expired' } });
  ask('Customers', 'extend_deadline', { id: 1002, expire: '2031-01-01' });
  expect(opened.signIn('aaron').reply).toMatchObject({ success: true, company: 'Aaron Pharma' });
});

test('the operator alone deletes, a partner sees his own customers, and his people only look', () => {
  const { ask, opened } = office('admin');
  const [partner, clerk, owner] = ['partner', 'comptable', 'demo'].map((user) => office(user, opened));
  expect(partner!.ask('Customers', 'list', {}).totalCount).toBeLessThan(ask('Customers', 'list', {}).totalCount);
  expect(owner!.ask('Customers', 'list', {}).totalCount).toBe(0);
  for (const { ask: asks } of [partner!, clerk!, owner!])
    expect(asks('Customers', 'delete', { id: 1002 }).success).toBe(false);
  expect(clerk!.ask('CustomerEdit', 'get', { id: 1002 }).success).toBe(false);
  // Refused while other customers name 50 as their partner.
  expect(ask('Customers', 'delete', { id: 50 }).msg).toMatch(/still has \d+ customers/);
  expect(ask('Customers', 'delete', { id: 100 }).success).toBe(true);
  // The session opened before the deletion must stop working, and a new sign-in must fail too.
  expect(owner!.ask('Customers', 'list', {}).success).toBe(false);
  expect(opened.signIn('demo').reply.success).toBe(false);
});
