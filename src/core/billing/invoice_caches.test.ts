import { storage } from '@/platform/storage/index.fake';

import { clearAllCaches, registerCache } from '../state/caches';
import {
  formatCacheAge,
  isCacheStale,
  readFinancesCache,
  readPaymentsCache,
  writeFinancesCache,
  writePaymentsCache,
} from './invoice_caches';

beforeEach(() => storage.reset());

test('another account finds no rows', async () => {
  await Promise.all([writeFinancesCache([{ id: 1 }], 'v1'), writePaymentsCache([[1]])]);
  expect(await readFinancesCache()).toMatchObject({ rows: [{ id: 1 }], signature: 'v1' });
  const undo = registerCache(() => Promise.reject(new Error('broken')));
  await clearAllCaches();
  undo();
  expect([await readFinancesCache(), await readPaymentsCache()]).toEqual([undefined, undefined]);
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
  storage.entries.set('@invoices/cache/payments/v1', stored);
  expect(await readPaymentsCache()).toBeUndefined();
});

test.each([
  [-5000, "à l'instant", false],
  [59_999, "à l'instant", false],
  [60_000, '1 min', false],
  [1_800_000, '30 min', false],
  [1_800_001, '30 min', true],
  [3_600_000, '1 h', true],
  [86_400_000, '1 j', true],
])('after %d ms: %s', (elapsed, age, stale) => {
  jest.useFakeTimers({ now: 1e12 });
  expect([formatCacheAge(1e12 - elapsed), isCacheStale(1e12 - elapsed)]).toEqual([age, stale]);
  jest.useRealTimers();
});
