import { webcrypto } from 'node:crypto';

import type { SecureStore } from './types';

/** The browser's database, which outlives the page; it keeps objects as they are, keys included. */
const mockDatabase = new Map<string, unknown>();
let mockBroken = false;
const reload = jest.fn();
const channels = new Set<Channel>();

class Channel {
  onmessage?: () => void;
  constructor() {
    channels.add(this);
  }
  postMessage() {
    channels.forEach((other) => other !== this && other.onmessage?.());
  }
}
Object.assign(globalThis, { BroadcastChannel: Channel, location: { reload } });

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

test('a window reads its own owner after a reload, a new one the last; a removal reaches them all', async () => {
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

  const page = loadPage();
  channels.clear();
  loadPage();
  await page.remove('login');
  expect(reload).toHaveBeenCalledTimes(1);
  expect(await readAll()).toEqual([null, null, null]);
  expect([...mockDatabase.keys()]).toEqual([' key']);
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
