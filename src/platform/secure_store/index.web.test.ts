import { webcrypto } from 'node:crypto';

import type { SecureStore } from './types';

/** The browser's database, which outlives the page; it keeps objects as they are, keys included. */
const mockDatabase = new Map<string, unknown>();
let mockBroken = false;
const reload = jest.fn();
const channels = new Set<Channel>();

class Channel {
  onmessage?: (event: { data: unknown }) => void;
  readonly window = sessionStorage as unknown as Record<string, string>;
  constructor() {
    channels.add(this);
  }
  postMessage(data: unknown) {
    for (const other of channels) {
      if (other === this) continue;
      enter(other.window);
      other.onmessage?.({ data });
    }
  }
}
const online = jest.fn<void, [string, () => void]>();
Object.assign(globalThis, { BroadcastChannel: Channel, location: { reload }, addEventListener: online });

const setOnline = (onLine: boolean) =>
  Object.defineProperty(globalThis, 'navigator', { value: { onLine }, configurable: true });

/** What the window that runs now keeps over a reload. */
const enter = (window: Record<string, string>) => Object.assign(globalThis, { sessionStorage: window });

jest.mock('idb-keyval', () => ({
  createStore() {
    if (mockBroken) {
      throw new Error('This page has no database.');
    }
  },
  get: async (key: string) => mockDatabase.get(key),
  del: async (key: string) => void mockDatabase.delete(key),
  update: async (key: string, change: (value: unknown) => unknown) =>
    void mockDatabase.set(key, change(mockDatabase.get(key))),
}));

function loadPage(): SecureStore {
  let store: SecureStore | undefined;
  jest.isolateModules(() => {
    store = (require('./index.web') as typeof import('./index.web')).secureStore;
  });
  return store!;
}

beforeEach(() => {
  mockDatabase.clear();
  mockBroken = false;
  enter({});
  reload.mockClear();
  channels.clear();
  setOnline(true);
  Object.defineProperty(globalThis, 'crypto', { value: webcrypto, configurable: true });
});

test('a secret survives a reload, and the database holds neither it nor a key that can be read out', async () => {
  await loadPage().set('login', 'token-été');
  expect(await loadPage().get('login')).toBe('token-été');

  const kept = [...mockDatabase.values()] as ({ data?: ArrayBuffer } & Partial<webcrypto.CryptoKey>)[];
  const key = kept.find((value) => value.type === 'secret');
  const sealed = kept.find((value) => value.data);
  expect(key?.extractable).toBe(false);
  expect(Buffer.from(sealed!.data!).toString()).not.toContain('token');

  await loadPage().remove('login');
  expect(await loadPage().get('login')).toBeNull();
});

test('two tabs that open together share one key', async () => {
  const [one, other] = [loadPage(), loadPage()];
  await Promise.all([one.set('a', '1'), other.set('b', '2')]);
  expect([await other.get('a'), await one.get('b')]).toEqual(['1', '2']);
});

test('a window reads its own owner after a reload, a new one the last', async () => {
  const [one, other] = [{}, {}];
  const readAll = async () => {
    const read: (string | null)[] = [];
    for (const window of [one, other, {}]) {
      enter(window);
      read.push(await loadPage().get('login'));
    }
    return read;
  };
  enter(one);
  await loadPage().set('login', 'token of A', 'A');
  enter(other);
  await loadPage().set('login', 'token of B', 'B');
  expect(await readAll()).toEqual(['token of A', 'token of B', 'token of B']);
  expect(JSON.stringify([one, other])).not.toContain('token');
});

test.each([
  { owner: 'A', onLine: true, reloads: 1, left: null },
  { owner: 'A in another account', onLine: true, reloads: 1, left: null },
  { owner: 'A', onLine: false, reloads: 0, left: null },
  { owner: 'B', onLine: true, reloads: 0, left: 'token of B' },
])('what a removal by A does to another window: %j', async ({ owner, onLine, reloads, left }) => {
  setOnline(onLine);
  const [one, other] = [{}, {}];
  enter(other);
  await loadPage().set('login', `token of ${owner}`, owner);
  enter(one);
  const page = loadPage();
  await page.set('login', 'token of A', 'A');
  await page.remove('login');
  await new Promise(setImmediate);
  expect(reload).toHaveBeenCalledTimes(reloads);
  channels.clear();
  const read: (string | null)[] = [];
  for (const window of [one, other, {}]) {
    enter(window);
    read.push(await loadPage().get('login'));
  }
  expect(read).toEqual([null, left, left]);
  // With the network it begins anew.
  if (!onLine) online.mock.lastCall![1]();
  expect(reload).toHaveBeenCalledTimes(owner === 'B' ? 0 : 1);
});

test('a damaged entry counts as none', async () => {
  await loadPage().set('login', 'token');
  const sealed = mockDatabase.get('login') as { data: ArrayBuffer };
  new Uint8Array(sealed.data)[0]! ^= 1;
  expect(await loadPage().get('login')).toBeNull();
});

test.each(['database', 'cryptography'])('without a %s the secret stays in memory only', async (missing) => {
  if (missing === 'database') {
    mockBroken = true;
  } else {
    Object.defineProperty(globalThis, 'crypto', { value: {}, configurable: true });
  }
  const store = loadPage();
  await store.set('login', 'token');
  expect(await store.get('login')).toBe('token');
  expect(mockDatabase.size).toBe(0);
  expect(await loadPage().get('login')).toBeNull();
});
