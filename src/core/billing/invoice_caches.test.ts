import { storage } from '@/platform/storage/index.fake';

import { clearAllCaches, registerCache } from '../state/caches';
import {
  formatCacheAge,
  readCustomersCache,
  readFinancesCache,
  writeCustomersCache,
  writeFinancesCache,
} from './invoice_caches';

beforeEach(() => storage.reset());

test('another account finds no rows', async () => {
  await Promise.all([writeFinancesCache([{ id: 1 }], 'v1', 5), writeCustomersCache([[1]], '', 1)]);
  expect(await readFinancesCache()).toMatchObject({ rows: [{ id: 1 }], signature: 'v1' });
  const undo = registerCache(() => Promise.reject(new Error('broken')));
  await clearAllCaches();
  undo();
  expect([await readFinancesCache(), await readCustomersCache()]).toEqual([undefined, undefined]);
});

test('a clear ends when the slowest cache is done, and leaves out what was taken back', async () => {
  const order: string[] = [];
  const undo = [
    registerCache(() => {
      throw new Error('broken');
    }),
    registerCache(() => new Promise<void>((done) => setTimeout(done, 5)).then(() => order.push('slow'))),
  ];
  registerCache(() => order.push('gone'))();
  await clearAllCaches();
  undo.forEach((one) => one());
  expect(order).toEqual(['slow']);
});

test.each([['{'], ['{"ts":1,"rows":{}}'], ['null']])('%s is no record', async (stored) => {
  storage.entries.set('@invoices/cache/customers/v1', stored);
  expect(await readCustomersCache()).toBeUndefined();
});

test.each([
  [-5000, "à l'instant"],
  [59_999, "à l'instant"],
  [60_000, '1 min'],
  [3_600_000, '1 h'],
  [86_400_000, '1 j'],
])('after %d ms: %s', (elapsed, age) => {
  jest.useFakeTimers({ now: 1e12 });
  expect(formatCacheAge(1e12 - elapsed)).toBe(age);
  jest.useRealTimers();
});
