import { storage } from './index.web';

jest.mock('idb-keyval', () => {
  const kept: Record<string, unknown> = { record: { a: 1 }, text: 'kept', number: 7, empty: '' };
  return { getMany: async (keys: string[]) => keys.map((key) => kept[key]) };
});

test('what is no text counts as not stored', async () => {
  const read = await Promise.all(['record', 'text', 'number', 'empty', 'missing'].map(storage.get));
  expect(read).toEqual([null, 'kept', null, '', null]);
});
