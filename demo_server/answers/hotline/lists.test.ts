/*
 * Asks the hotline's lists as different users and compares the replies with each other, not with
 * stored figures. Each test calls `hotline`, which starts a server at NOW, signs the user in and
 * returns a function that sends that user's requests.
 */
import { NOW, start } from '../../testing';

interface Device {
  id: number;
  linked: boolean;
  last_connect: string;
}
type Reply = { totalCount: number; rows: Device[]; success?: boolean };

function hotline(user: string) {
  const { own, ask } = start(user, NOW);
  return (plug: string, task: string, params = {}) =>
    ask({ ...own, plug, package: 'hotline', task, ...params }) as Reply;
}

test('a partner sees its customers’ trackers and tickets, a customer its own, and nobody those of others', () => {
  const [partner, client] = [hotline('partner'), hotline('client3')];
  for (const [plug, least] of [
    ['GprsViewer', 400],
    ['TicketViewer', 300],
  ] as const) {
    expect(partner(plug, 'list').totalCount).toBeGreaterThan(least);
    const own = client(plug, 'list').totalCount;
    expect(own).toBeGreaterThan(0);
    // Customer 1003 is the account of client3, so both ways of asking must count the same rows.
    expect(partner(plug, 'list', { customer: 1003 }).totalCount).toBe(own);
    expect(client(plug, 'list', { customer: 100 }).totalCount).toBe(0);
  }
});

test('pages and periods are parts of one list', () => {
  const partner = hotline('partner');
  const list = (params: object) => partner('GprsViewer', 'list', params);
  const all = list({ limit: 1000 });
  // Two pages of 300 reach 600 rows at most, so the comparison also needs the whole list to be no
  // longer than that.
  const pages = [0, 300].flatMap((from) => list({ start: from, limit: 300 }).rows);
  expect(pages.map(({ id }) => id)).toEqual(all.rows.map(({ id }) => id));
  const [connected, offline, sinceADay] = [1, 0, 24].map((period) => list({ period, limit: 1000 }));
  expect(connected!.totalCount + offline!.totalCount).toBe(all.totalCount);
  expect(sinceADay!.totalCount).toBeGreaterThan(5);
  expect(sinceADay!.totalCount).toBeLessThan(offline!.totalCount);
});

test('a deleted ticket stays away; who only looks deletes none', () => {
  for (const [user, deletes] of [
    ['demo', true],
    ['assistant', false],
  ] as const) {
    const ask = hotline(user);
    const { rows, totalCount } = ask('TicketViewer', 'list');
    expect(ask('TicketViewer', 'delete', { id: rows[3]!.id }).success).toBe(deletes);
    // `Number(deletes)` is 1 or 0: demo must find one ticket fewer, assistant as many as before.
    expect(ask('TicketViewer', 'list').totalCount).toBe(totalCount - Number(deletes));
  }
});
