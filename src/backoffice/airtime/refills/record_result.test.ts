import { clearAllCaches } from '@/core/state/caches';
import type { Known } from '@/core/state/effects';
import { useDemoServer } from '@/core/testing';

import { balancesOf } from '../../../../demo_server/answers/airtime/refills';
import {
  commitRefills,
  deleteRefills,
  listRefills,
  REFILL_STATUS,
  type AirtimeRefill,
} from '../../api/airtime/refills';
import { recordResult } from './record_result';

const server = useDemoServer();
const CUSTOMER = 100;
const SUCCESS = { success: true, msg: '', sms: 'OK', doemail: false };
const KNOWN = {} as Known;
const FAILURE = { ...SUCCESS, success: false, sms: 'KO' };

let waiting: AirtimeRefill[];
beforeEach(async () => {
  jest.useFakeTimers();
  await clearAllCaches();
  await server.signIn('partner');
  waiting = (await listRefills(CUSTOMER)).filter(({ status }) => status === REFILL_STATUS.PENDING);
  spentBefore = balance();
});
afterEach(() => jest.useRealTimers());

const balance = () => Object.values(balancesOf(server.demo.world)).reduce((sum, one) => sum + one, 0);
let spentBefore: number;
const spent = () => spentBefore - balance();
const worth = (refills: readonly AirtimeRefill[]) => refills.reduce((sum, { amount }) => sum + amount, 0);

/** What a recording comes to once all that it waits for has come or is given up. */
async function outcome(work: Promise<unknown>, ms = 60_000) {
  const ended = work.then(
    () => 'recorded',
    (failure: Error) => failure.message,
  );
  await jest.advanceTimersByTimeAsync(ms);
  return ended;
}

const record = (refills = waiting, result = SUCCESS) => outcome(recordResult(CUSTOMER, refills, result, KNOWN));

/** Has the server carry the commitment out and answer something else. */
const answerOtherwise = (reply: unknown, carriesOut: (ids: string) => string = (ids) => ids) =>
  server.reply((request) => {
    const isIt = request.params.task === 'commit';
    const selids = carriesOut(request.params.selids ?? '');
    if (isIt) server.demo.answer({ ...request, params: { ...request.params, selids } });
    return isIt;
  }, reply);

test.each([
  ['is lost', () => (server.demo.faults.calls['Airtime/commit'] = 'losing')],
  ['comes too late', () => server.hold('Airtime/commit')],
  ['is a proxy’s page', () => answerOtherwise('<html>Bad gateway</html>')],
])('a commitment whose answer %s counts as recorded, and is sent once', async (_, disturb) => {
  disturb();
  expect(await record()).toBe('recorded');
  expect(await record()).toBe('recorded');
  expect(server.asked('Airtime/commit')).toHaveLength(1);
  expect(spent()).toBe(worth(waiting));
});

test('one that never left is sent with the next try, from another form too', async () => {
  server.demo.faults.calls['Airtime/commit'] = 'dropping';
  expect(await record()).toBe('Connection error');
  expect(spent()).toBe(0);
  delete server.demo.faults.calls['Airtime/commit'];
  expect(await record()).toBe('recorded');
  expect(spent()).toBe(worth(waiting));
});

test('while nothing can be looked up, nothing is sent again', async () => {
  const release = server.hold('Airtime/commit');
  const first = recordResult(CUSTOMER, waiting, SUCCESS, KNOWN);
  await jest.advanceTimersByTimeAsync(100);
  server.offline = true;
  expect(await outcome(first)).toMatch(/may still be recording it/);
  expect(await record()).toBe('Connection error');
  server.offline = false;
  release();
  expect(await record()).toBe('recorded');
  expect(spent()).toBe(worth(waiting));
});

test.each([
  ['given up after half a minute', 30_000],
  ['cut off after five seconds', 5000],
])('a request that was %s may still be carried out: it isn’t sent again for a while', async (_, wait) => {
  server.reply('Airtime/commit', '');
  const release = server.hold('Airtime/commit');
  setTimeout(release, wait);
  expect(await outcome(recordResult(CUSTOMER, waiting, SUCCESS, KNOWN), wait + 100)).toMatch(
    /may still be recording it/,
  );
  await jest.advanceTimersByTimeAsync(3 * wait);
  expect(await outcome(recordResult(CUSTOMER, waiting, SUCCESS, KNOWN), 100)).toMatch(/may still be recording it/);
  expect(server.asked('Airtime/commit')).toHaveLength(1);
  await jest.advanceTimersByTimeAsync(wait);
  server.reply('Airtime/commit', { success: true });
  expect(await record()).toBe('recorded');
  expect(server.asked('Airtime/commit')).toHaveLength(2);
});

test('what a colleague has recorded meanwhile is not charged again, and no failure takes its place', async () => {
  const [first, ...rest] = waiting;
  await commitRefills([first!.id], SUCCESS, KNOWN);
  expect(await record(waiting, FAILURE)).toMatch(/A success has been recorded/);
  expect(await record()).toBe('recorded');
  expect(server.asked('Airtime/commit').at(-1)?.params.selids).toBe(rest.map(({ id }) => id).join());
  expect(spent()).toBe(worth(waiting));
});

test('nothing is sent for somebody else who signs in meanwhile', async () => {
  const release = server.hold('Airtime/list');
  const work = [recordResult(CUSTOMER, waiting, SUCCESS, KNOWN), deleteRefills([waiting[0]!.id], CUSTOMER)];
  await server.signIn('admin');
  release();
  await outcome(Promise.all(work));
  expect([...server.asked('Airtime/commit'), ...server.asked('Airtime/delete')]).toEqual([]);
});

test('of a refusal in the middle only the rest is sent again', async () => {
  const [first, ...rest] = waiting;
  answerOtherwise({ success: false, msg: 'Too many at once' }, () => String(first!.id));
  expect(await record()).toBe('Too many at once');
  expect(spent()).toBe(first!.amount);
  server.reply('Airtime/commit', { success: true });
  await record();
  expect(server.asked('Airtime/commit').at(-1)?.params.selids).toBe(rest.map(({ id }) => id).join());
});

test('whoever changes his mind is told what had arrived, and no way leads to a second success', async () => {
  const release = server.hold('Airtime/commit');
  const first = recordResult(CUSTOMER, waiting, SUCCESS, KNOWN);
  await jest.advanceTimersByTimeAsync(100);
  server.offline = true;
  await outcome(first);
  release();
  server.offline = false;
  expect(await record(waiting, FAILURE)).toMatch(/A success has been recorded/);
  expect(await record()).toBe('recorded');
  expect(spent()).toBe(worth(waiting));
});

test('a refill that fails once more is told so, and its reply with it', async () => {
  await record(waiting, FAILURE);
  const failed = (await listRefills(CUSTOMER)).filter(({ id }) => waiting.some((one) => one.id === id));
  server.demo.faults.calls['Airtime/commit'] = 'dropping';
  await record(failed, { ...FAILURE, sms: 'KO again' });
  delete server.demo.faults.calls['Airtime/commit'];
  await record(failed, { ...FAILURE, sms: 'KO again' });
  const now = (await listRefills(CUSTOMER)).filter(({ id }) => waiting.some((one) => one.id === id));
  expect(now.map(({ sms, retry }) => [sms, retry])).toEqual(waiting.map(({ retry }) => ['KO again', retry + 2]));
  expect(spent()).toBe(0);
});
