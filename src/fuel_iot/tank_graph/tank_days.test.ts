/*
 * Checks how `tankDays` orders, groups and sums daily rows, for one vehicle and for a fleet.
 */
import type { DailyFuelStat } from '../api/monitoring';
import { tankDays } from './tank_days';

/**
 * The end level equals the date, so the order of the days can be read off the levels. The minimum
 * of -2 is there for the clamp to 0.
 */
const day = (date: number, more: Partial<DailyFuelStat> = {}): DailyFuelStat => ({
  stat_date: `2024-05-${String(date).padStart(2, '0')}`,
  vindex: 7,
  tag: '',
  level_start: 50,
  level_end: date,
  level_min: -2,
  level_max: 60,
  total_refill: 0,
  total_consumption: 1,
  total_loss: 0,
  ...more,
});

test('days stand in their order, count in full and show their last two weeks as bars', () => {
  // Twenty days, of which the first three are out of order.
  const dates = [3, 1, 2, ...Array.from({ length: 17 }, (_, at) => at + 4)];
  const found = tankDays(dates.map((date) => day(date, { total_refill: date === 1 ? 40 : 0 })));
  expect(found.labels.slice(0, 3)).toEqual(['01/05', '02/05', '03/05']);
  expect(found.levels.slice(0, 3)).toEqual([1, 2, 3]);
  expect(found.rows.map(({ level_end }) => level_end).slice(0, 2)).toEqual([20, 19]);
  expect(found.band.low[0]).toBe(0);
  expect(found.consumed).toEqual({ total: 20, last: Array(14).fill(1) });
  // The 40 litres fall on day 1, while the bars cover days 7 to 20: counted in the total, absent
  // from the bars.
  expect(found.refilled).toEqual({ total: 40, last: Array(14).fill(0) });
});

test('of a fleet whose vehicles have a row each, a day is one point', () => {
  const rows = [day(2, { level_end: 30 }), day(1), day(2, { level_end: 50, total_loss: 8, level_min: 20 })];
  const found = tankDays(rows);
  // Day 2 averages 30 and 50 to 40. Its minimum is (-2 + 20) / 2 = 9, as the clamp comes after the
  // mean.
  expect(found).toMatchObject({ labels: ['01/05', '02/05'], levels: [1, 40], band: { low: [0, 9] } });
  expect([found.consumed.last, found.lost.last, found.rows.length]).toEqual([[1, 2], [0, 8], 3]);
});
