import { webcrypto } from 'node:crypto';

import type { SecureStore } from './types';

/** The browser's database, which outlives the page; it keeps objects as they are, keys included. */
const mockDatabase = new Map<string, unknown>();
let mockBroken = false;
let mockFull = false;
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
    enter(this.window);
  }
}
Object.assign(globalThis, { location: { reload: () => reload(sessionStorage) } });

interface Sealed {
  data: ArrayBuffer;
}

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
  update: async (key: string, change: (value: unknown) => unknown) => {
    if (mockFull) throw new Error('The disk is full.');
    mockDatabase.set(key, change(mockDatabase.get(key)));
  },
}));

function loadPage(): SecureStore {
  let store: SecureStore | undefined;
  jest.isolateModules(() => {
    store = (require('./index.web') as typeof import('./index.web')).secureStore;
  });
  return store!;
}

const sealedEntries = () => Object.values((mockDatabase.get('login') as { owners: Record<string, Sealed> }).owners);

async function readAll(...windows: Record<string, string>[]) {
  const read: (string | null)[] = [];
  for (const window of windows) {
    enter(window);
    read.push(await loadPage().get('login'));
  }
  return read;
}

beforeEach(() => {
  mockDatabase.clear();
  mockBroken = false;
  mockFull = false;
  enter({});
  reload.mockClear();
  channels.clear();
  Object.assign(globalThis, { BroadcastChannel: Channel });
  Object.defineProperty(globalThis, 'crypto', { value: webcrypto, configurable: true });
});

test('a secret survives a reload, and the database holds neither it nor a key that can be read out', async () => {
  await loadPage().set('login', 'token-été');
  expect(await loadPage().get('login')).toBe('token-été');

  expect(mockDatabase.get(' key')).toMatchObject({ type: 'secret', extractable: false });
  expect(Buffer.from(sealedEntries()[0]!.data).toString()).not.toContain('token');

  await loadPage().remove('login');
  expect(await loadPage().get('login')).toBeNull();
});

test('two tabs that open together share one key', async () => {
  const [one, other] = [loadPage(), loadPage()];
  await Promise.all([one.set('a', '1'), other.set('b', '2')]);
  expect([await other.get('a'), await one.get('b')]).toEqual(['1', '2']);
});

test('a window reads its own account after a reload, a new one the last', async () => {
  const [one, other] = [{}, {}];
  enter(one);
  await loadPage().set('login', 'token of A', 'A');
  enter(other);
  await loadPage().set('login', 'token of B', 'B');
  expect(await readAll(one, other, {})).toEqual(['token of A', 'token of B', 'token of B']);
  expect(JSON.stringify([one, other])).not.toContain('token');
});

test('a window that reads while its own secret is being stored gets nobody else’s, then or later', async () => {
  const [one, other] = [{}, {}];
  enter(other);
  await loadPage().set('login', 'token of B', 'B');
  enter(one);
  const page = loadPage();
  const [, read] = await Promise.all([page.set('login', 'token of A', 'A'), page.get('login')]);
  expect(read).not.toBe('token of B');
  expect(await readAll(one, other)).toEqual(['token of A', 'token of B']);
});

test('a switch that is not stored leaves the window in the account where it was', async () => {
  const window = {};
  enter(window);
  const page = loadPage();
  await page.set('login', 'token of A', 'A own');
  mockFull = true;
  await expect(page.set('login', 'token of a client', 'A client')).rejects.toThrow();
  expect(await readAll(window)).toEqual(['token of A']);
});

test('who signs out is gone from all windows and accounts; others stay, and a new window is nobody’s', async () => {
  const windows: Record<string, string>[] = [{}, {}, {}, {}];
  const open = async (at: number, owner: string) => {
    enter(windows[at]!);
    const page = loadPage();
    await page.set('login', `token of ${owner}`, owner);
    return page;
  };
  await open(1, 'A own');
  await open(2, 'A client');
  await open(3, 'AB own');
  const page = await open(0, 'A own');
  await page.remove('login');
  expect(reload.mock.calls).toEqual([[windows[1]], [windows[2]]]);
  expect(await readAll(...windows, {})).toEqual([null, null, null, 'token of AB own', null]);
  // One sign-in is enough for all windows of the same person.
  await open(0, 'A own');
  expect(await readAll(windows[2]!, windows[3]!)).toEqual(['token of A own', 'token of AB own']);
});

test('who signed in under an earlier version stays signed in until the sign-out', async () => {
  await loadPage().set('login', 'token', 'A');
  const [sealed] = sealedEntries();
  mockDatabase.set('login', { ...sealed, owners: { A: sealed } });
  const window = { login: 'A' };
  expect(await readAll(window, {})).toEqual(['token', 'token']);
  enter(window);
  await loadPage().remove('login');
  expect(await readAll(window, {})).toEqual([null, null]);
});

test('a browser without channels signs in, too', async () => {
  Reflect.deleteProperty(globalThis, 'BroadcastChannel');
  await loadPage().set('login', 'token');
  expect(await loadPage().get('login')).toBe('token');
});

test('a damaged entry counts as none', async () => {
  await loadPage().set('login', 'token');
  new Uint8Array(sealedEntries()[0]!.data)[0]! ^= 1;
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
