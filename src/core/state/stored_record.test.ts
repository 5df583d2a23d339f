import { storage } from '@/platform/storage/index.fake';

import { storedPerAccount, storedRecord } from './stored_record';

const shape = { read: (stored: unknown) => (Array.isArray(stored) ? stored.map(String) : undefined), missing: [] };
const add = (name: string) => (names: string[]) => [...names, name];

beforeEach(() => storage.reset());
afterEach(() => jest.restoreAllMocks());

test.each(['{"a":1}', '["a"', 'null'])('a stored %s counts as missing', async (stored) => {
  await storage.set('names', stored);
  expect(await storedRecord('names', shape).load()).toEqual([]);
});

test('nothing is written over a failed read; the change is made on what a later read finds', async () => {
  await storage.set('names', '["old"]');
  const names = storedRecord('names', shape);
  jest.spyOn(storage, 'get').mockRejectedValueOnce(new Error('locked'));
  expect(await names.change(add('a'))).toBe(false);
  expect([names.get(), await storage.get('names')]).toEqual([['a'], '["old"]']);
  expect(await names.change(add('b'))).toBe(true);
  expect(await storage.get('names')).toBe('["old","a","b"]');
});

test.each(['["old"', '{"a":1}'])('a stored %s is kept aside, or nothing is written over it', async (stored) => {
  await storage.set('names', stored);
  const names = storedRecord('names', { ...shape, keepsUnreadable: true });
  jest.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
  expect(await names.change(add('a'))).toBe(false);
  expect(await storage.get('names')).toBe(stored);
  expect(await names.change(add('b'))).toBe(true);
  expect([await storage.get('names_unreadable'), await storage.get('names')]).toEqual([stored, '["a","b"]']);
});

test('what changes during a slow write is written together after it, and a failed write holds up no other', async () => {
  const names = storedRecord('names', shape);
  await names.load();
  const set = storage.set.bind(storage);
  const written = jest
    .spyOn(storage, 'set')
    .mockImplementationOnce((key, text) => new Promise((done) => setTimeout(done, 5)).then(() => set(key, text)))
    .mockRejectedValueOnce(new Error('full'));
  const first = names.change(add('a'));
  while (!written.mock.calls.length) await Promise.resolve();
  const [second, third] = ['b', 'c'].map((name) => names.change(add(name)));
  expect(await Promise.all([first, second, third])).toEqual([true, false, false]);
  expect(await names.change(add('d'))).toBe(true);
  expect(written.mock.calls.map(([, text]) => text)).toEqual(['["a"]', '["a","b","c"]', '["a","b","c","d"]']);
});

test('what the device refused is written once it has room again, without another change', async () => {
  jest.useFakeTimers();
  const names = storedRecord('names', shape);
  storage.failing = true;
  expect(await names.change(add('a'))).toBe(false);
  await jest.advanceTimersByTimeAsync(4000);
  storage.failing = false;
  await jest.advanceTimersByTimeAsync(4000);
  expect(await storage.get('names')).toBe('["a"]');
  jest.useRealTimers();
});

test('two windows of a browser keep what the other one has written, and a change that fails is made on it later', async () => {
  const [here, there] = [storedRecord('names', shape), storedRecord('names', shape)];
  await Promise.all([here.load(), there.load()]);
  await here.change(add('a'));
  await there.change(add('b'));
  expect([there.get(), await storage.get('names')]).toEqual([['a', 'b'], '["a","b"]']);

  jest.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
  expect(await here.change(add('c'))).toBe(false);
  await there.change((names) => names.filter((name) => name !== 'a'));
  expect(await here.change(add('d'))).toBe(true);
  expect(await storage.get('names')).toBe('["b","c","d"]');
});

test('each account has its own', async () => {
  const namesOf = storedPerAccount(({ accid }) => `names_${accid}`, shape);
  await namesOf({ accid: 1, subid: 0 }).change(add('a'));
  expect(await namesOf({ accid: 2, subid: 0 }).load()).toEqual([]);
  expect(namesOf({ accid: 1, subid: 5 }).get()).toEqual(['a']);
});
