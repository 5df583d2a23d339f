import { storage } from '@/platform/storage/index.fake';

import { readItems } from '../api/storage';
import { forgetFile, isListCacheFresh, loadListCache, saveListCache } from './list_cache';

const UNIT = { accid: 10, subid: -1, imei: '86' };
const ACCOUNT = { ...UNIT, imei: '' };

const save = async (folder: typeof UNIT, ...names: string[]) =>
  saveListCache(folder, await readItems(names.map((name) => ({ type: 'file', path: `10/86/${name}` }))));
const namesIn = async (folder: typeof UNIT) => (await loadListCache(folder))?.items.map(({ name }) => name);

beforeEach(() => storage.reset());

test.each([[{ ...UNIT, subid: 8 }], [{ ...UNIT, accid: 1 }]])(
  'a listing is not given to %j, and is gone once they have one',
  async (other) => {
    await save(UNIT, 'a');
    expect(await namesIn(other)).toBeUndefined();
    await save(other, 'b');
    expect([await namesIn(UNIT), await namesIn(other)]).toEqual([undefined, ['b']]);
  },
);

test('the four listings saved last stay, and what else the device keeps', async () => {
  await storage.set('camera_files_view_mode', 'grid');
  for (const imei of ['1', '2', '3', '4', '1', '5']) await save({ ...UNIT, imei }, imei);
  const kept = await Promise.all(['1', '2', '3', '4', '5'].map((imei) => namesIn({ ...UNIT, imei })));
  expect(kept).toEqual([['1'], undefined, ['3'], ['4'], ['5']]);
  expect(await storage.get('camera_files_view_mode')).toBe('grid');
});

test('two files deleted at once are both forgotten, also by the listing of the whole account', async () => {
  await save(ACCOUNT, 'a', 'b', 'c');
  await save(UNIT, 'a', 'b', 'c');
  await Promise.all([forgetFile(UNIT, '10/86/a'), forgetFile(UNIT, '10/86/c')]);
  expect([await namesIn(UNIT), await namesIn(ACCOUNT)]).toEqual([['b'], undefined]);
});

test.each(['null', '{"items":7}', '{"items":['])('the stored text %s is no listing', async (text) => {
  await save(UNIT, 'a');
  for (const key of await storage.keys()) await storage.set(key, text);
  expect(await namesIn(UNIT)).toBeUndefined();
  await save(UNIT, 'b');
  expect(await namesIn(UNIT)).toEqual(['b']);
});

test.each([
  [299_999, true],
  [300_000, false],
  [-1, false],
])('a listing of %d ms ago is fresh: %s', (age, fresh) => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(1e12);
  expect(isListCacheFresh({ items: [], fetchedAt: 1e12 - age })).toBe(fresh);
  now.mockRestore();
});
