import { push } from '@/platform/push/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { tokenStorage } from '../server/credentials';
import { setWire, type WireReply } from '../server/wire';
import { forceFreshOncePerInstall, initPushToken, teardownPushToken } from './push_token';

/** What the server was sent: account and device token. */
let registered: string[];
let answer: () => Promise<WireReply>;

const reply = (success: boolean) => ({ status: 200, headers: {}, body: JSON.stringify({ success }) });
const after = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);
const signIn = (accountId: number) => tokenStorage.updateCache({ token: 'secret', accountId, subId: 0 });

beforeEach(async () => {
  jest.useFakeTimers();
  push.reset();
  storage.reset();
  storage.entries.set('fcm_install_fresh_v1', '1');
  registered = [];
  answer = async () => reply(true);
  setWire({
    send({ body }) {
      const fields = new URLSearchParams(String(body));
      registered.push(`${fields.get('acc_id')} ${fields.get('token')}`);
      return answer();
    },
    clearCookies() {},
  });
  signIn(56);
});

afterEach(async () => {
  await teardownPushToken();
  jest.useRealTimers();
});

test('registers once, however often it is asked in a row, and whatever the server says', async () => {
  answer = async () => reply(false);
  initPushToken();
  initPushToken();
  await after(100_000);
  expect(registered).toEqual(['56 token-1']);
  initPushToken();
  await after(0);
  expect(registered).toHaveLength(2);
});

test('an account that changes while a registration is out is registered after it', async () => {
  answer = () => new Promise((done) => setTimeout(() => done(reply(true)), 5000));
  initPushToken();
  await after(1000);
  signIn(789);
  initPushToken();
  await after(60_000);
  expect(registered).toEqual(['56 token-1', '789 token-1']);
});

test('a renewed token is registered; one that was merely asked for is no renewal', async () => {
  const { getToken } = push;
  jest.spyOn(push, 'getToken').mockImplementation(async () => {
    const token = await getToken();
    setTimeout(() => push.renew(token), 0);
    return token;
  });
  initPushToken();
  await after(60_000);
  expect(registered).toEqual(['56 token-1']);
  push.renew('token-new');
  await after(60_000);
  expect(registered).toEqual(['56 token-1', '56 token-new']);
  jest.restoreAllMocks();
});

test('a token that is not to be had is asked for again, five times in all', async () => {
  push.available = false;
  const asked = jest.spyOn(push, 'getToken');
  initPushToken();
  await after(200_000);
  expect(asked).toHaveBeenCalledTimes(5);
  expect(registered).toEqual([]);
  jest.restoreAllMocks();
});

test('a fresh installation has its token made anew, once', async () => {
  storage.reset();
  initPushToken();
  await after(0);
  await teardownPushToken();
  initPushToken();
  await after(0);
  expect(registered).toEqual(['56 token-2', '56 token-3']);
});

test('a sign-out without a network ends the pushes at the next start', async () => {
  initPushToken();
  await after(0);
  push.available = false;
  await teardownPushToken();
  await forceFreshOncePerInstall();
  push.available = true;
  expect(push.token).toBe('token-1');
  await forceFreshOncePerInstall();
  expect(push.token).toBe('');
});

test('after a sign-out neither a waiting try nor a renewal registers anything', async () => {
  push.available = false;
  initPushToken();
  await after(1000);
  push.available = true;
  await teardownPushToken();
  push.renew('token-new');
  await after(100_000);
  expect(registered).toEqual([]);
});
