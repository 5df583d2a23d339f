import { config } from '@/config';

import { tokenStorage } from './credentials';
import { upload } from './files';
import { api, direct } from './http';
import { currentWire, RequestFailed, type WireRequest } from './wire';

// The phone's own leaf, not its stand-in.
jest.mock('@/platform/http', () => jest.requireActual('../../platform/http/index.ts'));

/** The platform's request, which ends as the test says. */
class FakeRequest {
  static last: FakeRequest;
  static refuses = false;
  [member: string]: unknown;
  headers: Record<string, string> = {};
  status = 200;
  response: unknown = null;
  constructor() {
    FakeRequest.last = this;
  }
  open(...address: string[]) {
    if (FakeRequest.refuses) throw new SyntaxError('Invalid URL');
    this.address = address.join(' ');
  }
  setRequestHeader(name: string, value: string) {
    this.headers[name] = value;
  }
  send(body: unknown) {
    this.body = body;
  }
  getAllResponseHeaders = () => 'Content-Type: text/plain; a=b:c\r\nLOCATION:/x\r\n';
  end(how: string) {
    (this[`on${how}`] as () => void)();
  }
}

const real = globalThis.XMLHttpRequest;
beforeAll(() => void (globalThis.XMLHttpRequest = FakeRequest as never));
afterAll(() => void (globalThis.XMLHttpRequest = real));

const send = (request: Partial<WireRequest> = {}) =>
  currentWire().send({
    method: 'POST',
    url: 'https://main/Helper',
    headers: {},
    timeout: 7,
    binary: false,
    cookies: true,
    secret: false,
    ...request,
  });

describe('what can wait', () => {
  const sent: string[] = [];
  const ask = (sys: string, canWait?: boolean) => api.get('', { params: { sys }, canWait }).catch(() => 'nothing sent');
  const signIn = (accountId: number) => tokenStorage.updateCache({ token: `of ${accountId}`, accountId, subId: 0 });

  beforeEach(() => {
    jest.useFakeTimers();
    sent.length = 0;
    jest.spyOn(FakeRequest.prototype, 'open').mockImplementation((_, url) => {
      const asked = new URL(url!).searchParams;
      sent.push([asked.get('sys'), asked.get('acc_token')].join(' '));
    });
    signIn(56);
  });
  afterEach(() => {
    tokenStorage.clearCache();
    jest.restoreAllMocks();
    jest.useRealTimers();
  });

  test('goes in the name of the session as it is by then, and not at all once its account has gone', async () => {
    void ask('menu', true);
    tokenStorage.updateCache({ token: 'renewed', accountId: 56, subId: 0 });
    await jest.advanceTimersByTimeAsync(1000);
    expect(sent).toEqual(['menu renewed']);
    FakeRequest.last.end('load');
    const asked = ask('alarms', true);
    signIn(789);
    await jest.advanceTimersByTimeAsync(20_000);
    expect(await asked).toBe('nothing sent');
    expect(sent).toEqual(['menu renewed']);
  });

  test('leaves the connections to the rest, though not for ever', async () => {
    void ask('menu', true);
    void ask('alarms', true);
    await jest.advanceTimersByTimeAsync(100);
    void ask('fleet');
    void ask('vehicle');
    await jest.advanceTimersByTimeAsync(1000);
    expect(sent).toEqual(['fleet of 56', 'vehicle of 56', 'menu of 56']);
    await jest.advanceTimersByTimeAsync(10_000);
    expect(sent.slice(3)).toEqual(['alarms of 56']);
  });
});

test('a reply of any status is given with its headers and its body', async () => {
  const reply = send({ body: 'a=1', headers: { Accept: 'application/json' } });
  const request = FakeRequest.last;
  expect(request).toMatchObject({
    address: 'POST https://main/Helper',
    headers: { Accept: 'application/json', 'Content-Type': 'application/x-www-form-urlencoded' },
    body: 'a=1',
    timeout: 7,
    withCredentials: true,
    responseType: 'text',
  });
  Object.assign(request, { status: 500, response: 'Broken' }).end('load');
  expect(await reply).toEqual({
    status: 500,
    headers: { 'content-type': 'text/plain; a=b:c', location: '/x' },
    body: 'Broken',
  });
});

test.each([
  ['a call', () => api.get('', { params: { auth_p: 'secret' } }), 'no-store'],
  ['an upload', () => upload({ plug: 'A' }, {}), 'no-store'],
  ['a picture of the main server', () => api.get(`${config.mainServer}/image`), 'no-store'],
  ['a request to another host', () => direct('https://elsewhere.example/file'), undefined],
])("what names the session stays out of the phone's cache: %s", (_, ask, header) => {
  void ask();
  expect(FakeRequest.last.headers['Cache-Control']).toBe(header);
});

test('a form names its own type, which holds where its parts end', () => {
  const body = new FormData();
  void send({ body });
  expect(FakeRequest.last).toMatchObject({ headers: {}, body });
});

test.each(['error', 'abort', 'timeout'])('without a reply it fails: %s', async (how) => {
  const failure = send().catch((error: unknown) => error);
  FakeRequest.last.end(how);
  expect(await failure).toBeInstanceOf(RequestFailed);
  expect(await failure).toMatchObject({ message: 'Connection error', status: undefined });
});

test('an address that is none fails like a lost connection', async () => {
  FakeRequest.refuses = true;
  await expect(send()).rejects.toBeInstanceOf(RequestFailed);
  FakeRequest.refuses = false;
});
