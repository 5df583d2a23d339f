/*
 * Runs the client of the main server against a wire that records each request in `sent` and
 * replies from the queue in `answers`, so that addresses, bodies and the number of sendings can be
 * compared. The stores, the credential cache and both lists are emptied before each test, which
 * then signs in through `updateCache` where it needs an account. The clock is faked and starts at
 * 1000, which makes `_rnd` predictable.
 */
import { config } from '@/config';
import { secureStore } from '@/platform/secure_store/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { tokenStorage } from './credentials';
import { helperUrl } from './files';
import { api, direct, RequestFailed, type ApiOptions } from './http';
import { setWire, type WireReply, type WireRequest } from './wire';

/**
 * A partial reply is laid over status 200 with the body "{}"; so is an empty queue's answer.
 */
type Answer = Partial<WireReply> | 'no reply';

let sent: WireRequest[];
let answers: Answer[];

const account = { token: 'T 1', accountId: 56, subId: 7 };
const query = (at: number) => sent[at]!.url.split('?')[1]!;
/**
 * What `account` doesn't name comes out as 0, or -1 for `acc_psi`.
 */
const signed = 'acc_token=T%201&acc_id=56&acc_sid=7&acc_pt=0&acc_spt=0&acc_pti=0&acc_psi=-1';

beforeEach(() => {
  jest.useFakeTimers({ now: 1000 });
  storage.reset();
  secureStore.reset();
  tokenStorage.clearCache();
  sent = [];
  answers = [];
  setWire({
    async send(request) {
      sent.push(request);
      const answer = answers.shift() ?? {};
      // Without a status it counts as a lost request, the one kind that `request` sends again.
      if (answer === 'no reply') throw new RequestFailed('Connection error');
      return { status: 200, headers: {}, body: '{}', ...answer };
    },
    clearCookies: () => undefined,
  });
});
afterEach(() => setWire(undefined));

test('a GET carries the account that is signed in, whatever the caller says', async () => {
  await api.get('', { params: { sys: 'GetMenu', acc_id: 9, empty: '', none: null } });
  expect(sent[0]!.url).toBe(`${config.mainServer}/Helper?sys=GetMenu&acc_id=9&empty=&_rnd=1000`);
  tokenStorage.updateCache(account);
  await api.get('', { params: { acc_id: 9, q: 'a&b=é' } });
  // `acc_id` keeps the caller's place but not its 9: the account's parameters are spread over the
  // caller's, and overwriting a key doesn't move it.
  expect(query(1)).toBe(
    'acc_id=56&q=a%26b%3D%C3%A9&acc_token=T%201&acc_sid=7&acc_pt=0&acc_spt=0&acc_pti=0&acc_psi=-1&_rnd=1000',
  );
});

test('a POST record carries the account in its body, a text and an empty body nowhere', async () => {
  tokenStorage.updateCache(account);
  await api.post('', { frm: 'X', on: true, cost: 7.5, none: null }, { params: { task: 'new' } });
  expect([sent[0]!.body, query(0)]).toEqual([`frm=X&on=true&cost=7.5&${signed}`, 'task=new&_rnd=1000']);
  await api.post('', 'plain');
  await api.post('');
  expect([sent[1]!.body, sent[2]!.body, query(2)]).toEqual(['plain', undefined, '_rnd=1000']);
});

// The last two begin with the main server's address, so comparing beginnings would let them pass;
// the whole origin has to match.
test.each([
  ['https://elsewhere.example/servlets/image?i=1'],
  [`${config.mainServer}.elsewhere.example/Helper`],
  [`${config.mainServer}@elsewhere.example/Helper`],
])('the session stays with the main server: %s', async (address) => {
  tokenStorage.updateCache(account);
  await api.get(address);
  await api.post(address, { a: 1 });
  await direct(address);
  expect(sent.map((request) => request.cookies)).toEqual([false, false, false]);
  expect(JSON.stringify(sent)).not.toMatch(/acc_|T%201/);
});

describe('sending again', () => {
  async function outcome(call: Promise<unknown>) {
    // Both outcomes are handled before the clock moves, or a failure meanwhile would be an
    // unhandled rejection.
    const result = call.then(
      () => 'answered',
      (error: RequestFailed) => error.message,
    );
    // As long as the client waits before it sends again; faked timers don't run by themselves.
    await jest.advanceTimersByTimeAsync(2000);
    return [await result, sent.length];
  }
  const get = (options?: ApiOptions) => api.get('', options);

  test.each<[string, Answer[], ApiOptions, [string, number]]>([
    ['a lost request goes out once more', ['no reply'], {}, ['answered', 2]],
    ['and never a third time', ['no reply', 'no reply'], {}, ['Connection error', 2]],
    ['an error status is an answer', [{ status: 500 }], {}, ['Server error', 1]],
    ['what must happen only once is never repeated', ['no reply'], { once: true }, ['Connection error', 1]],
  ])('%s', async (_, given, options, expected) => {
    answers = given;
    expect(await outcome(get(options))).toEqual(expected);
  });

  test('a GET takes the token held by then, a POST goes out as it was', async () => {
    tokenStorage.updateCache(account);
    answers = ['no reply', 'no reply'];
    const calls = Promise.all([get(), api.post('', { a: 1 })]);
    // Both first sendings have left with the old token, as `request` reaches the wire without
    // waiting.
    tokenStorage.updateCache({ ...account, token: 'T2' });
    await jest.advanceTimersByTimeAsync(2000);
    await calls;
    expect(query(2)).toContain('acc_token=T2');
    // Sent first at 1000, again 2000 later.
    expect(query(2)).toContain('_rnd=3000');
    // The order is GET, POST, GET again, POST again, so 3 repeats 1.
    expect(sent[3]!.body).toBe(sent[1]!.body);
  });

  test("one account's request is not carried out for the next one", async () => {
    tokenStorage.updateCache(account);
    answers = ['no reply'];
    const call = outcome(get());
    // Another account while the call waits: the first failure is passed on and nothing more is
    // sent.
    tokenStorage.updateCache({ ...account, accountId: 57 });
    expect(await call).toEqual(['Connection error', 1]);
  });
});

test('a body is read as JSON when it is JSON, else kept as text', async () => {
  answers = [{ body: '[[1]]' }, { body: '_REC_EXISTS_' }, { body: '[1]' }];
  expect((await api.get('')).data).toEqual([[1]]);
  expect((await api.get('')).data).toBe('_REC_EXISTS_');
  expect((await api.get('', { responseType: 'text' })).data).toBe('[1]');
});

test('a download address names the session, also when nobody is signed in', () => {
  // Unlike `accountParams`, `helperUrl` writes its three parameters even without a token.
  expect(helperUrl({ plug: 'A' })).toBe(`${config.mainServer}/Helper?plug=A&acc_token=&acc_id=0&acc_sid=-1`);
});
