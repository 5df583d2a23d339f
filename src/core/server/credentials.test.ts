import { secureStore } from '@/platform/secure_store/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { accountGeneration, tokenStorage } from './credentials';

const partner = { token: 'P', accountId: 56, subId: -1, partner: 1, session: 'S' };
const client = { token: 'C', accountId: 1234, subId: 0 };
const held = () => [tokenStorage.syncGet('torvane_token'), tokenStorage.syncGet('torvane_accid')];

beforeEach(() => {
  storage.reset();
  secureStore.reset();
  tokenStorage.clearCache();
});

test('what was stored is read again after a restart, the secrets never in the clear', async () => {
  await tokenStorage.set(partner);
  expect(JSON.stringify([...storage.entries])).not.toMatch(/"P"|"S"/);
  expect([await tokenStorage.get(), await tokenStorage.getSession(), await tokenStorage.getPartner()]).toEqual([
    'P',
    'S',
    1,
  ]);
  await tokenStorage.loadCache();
  expect(held()).toEqual(['P', '56']);
});

test('an empty device holds nobody', async () => {
  await tokenStorage.loadCache();
  expect(held()).toEqual(['', '']);
  expect([await tokenStorage.get(), await tokenStorage.getAccId(), await tokenStorage.getSubId()]).toEqual([
    null,
    0,
    -1,
  ]);
});

test('credentials that an earlier version kept in the clear move to the secure store', async () => {
  storage.entries.set('torvane_token', 'old').set('torvane_session', 'S1');
  secureStore.failing = true;
  await tokenStorage.loadCache();
  expect([tokenStorage.syncGet('torvane_token'), storage.entries.size]).toEqual(['old', 2]);
  secureStore.failing = false;
  await tokenStorage.loadCache();
  expect([storage.entries.size, await tokenStorage.get(), await tokenStorage.getSession()]).toEqual([0, 'old', 'S1']);
});

test.each([
  ['a switch', () => tokenStorage.updateCache(client), ['C', '1234']],
  ['a sign-out', () => tokenStorage.clearCache(), ['', '']],
])('a read of storage that %s overtakes does not bring the old account back', async (_, overtake, expected) => {
  await tokenStorage.set(partner);
  const read = tokenStorage.loadCache();
  overtake();
  await read;
  expect(held()).toEqual(expected);
});

test('a read never mixes two accounts while one is being written', async () => {
  await tokenStorage.set(partner);
  const write = storage.set;
  const slow = jest.spyOn(storage, 'set').mockImplementation(async (key, value) => {
    await new Promise(setImmediate);
    await write(key, value);
  });
  await Promise.all([tokenStorage.set(client), tokenStorage.loadCache()]);
  slow.mockRestore();
  expect(held()).toEqual(['C', '1234']);
});

test('a window goes on for its own account when another one has signed somebody else in', async () => {
  await tokenStorage.set(partner);
  await tokenStorage.loadCache();
  await tokenStorage.set(client);
  await tokenStorage.loadCache();
  expect(held()).toEqual(['P', '56']);
  await tokenStorage.set({ ...partner, token: 'P2' });
  await tokenStorage.loadCache();
  expect(held()).toEqual(['P2', '56']);
});

test("a token keeps its own account's identifiers when another window has written others", async () => {
  await tokenStorage.set(partner);
  storage.entries.set('torvane_accid', '1234');
  await tokenStorage.loadCache();
  expect([held(), await tokenStorage.getAccId()]).toEqual([['P', '56'], 56]);
});

test('only another account or sub-user counts as a change of account', () => {
  tokenStorage.updateCache(partner);
  const before = accountGeneration();
  tokenStorage.updateCache({ ...partner, token: 'P2' });
  expect(accountGeneration()).toBe(before);
  tokenStorage.updateCache({ ...partner, subId: 7 });
  expect(accountGeneration()).toBe(before + 1);
});
