import { healthOf } from './curve_health';

const table = (...pairs: [reading: number, litres: number][]) =>
  pairs.map(([sensor_value, volume_liters], id) => ({ id, sensor_value, volume_liters, temperature_ref: null }));

const GOOD = { falls: 0, hasGap: false, isLine: false, missesCapacity: false };

test.each([
  ['rises evenly', table([-10, 0], [0, 20], [10, 40], [20, 60]), 61, GOOD],
  ['falls once', table([0, 0], [10, 50], [20, 40], [30, 60]), 0, { ...GOOD, falls: 1 }],
  ['is a line, and so has a gap', table([0, 0], [100, 60]), 0, { ...GOOD, isLine: true, hasGap: true }],
  ['has a gap of just what is allowed', table([0, 0], [34, 20], [67, 40], [100, 60]), 0, GOOD],
  ['has a larger gap', table([0, 0], [35, 20], [67, 40], [100, 60]), 0, { ...GOOD, hasGap: true }],
  ['ends below the capacity', table([0, 0], [1, 20], [2, 40], [3, 60]), 61.5, { ...GOOD, missesCapacity: true }],
  ['has equal readings only', table([5, 0], [5, 20], [5, 60]), 0, GOOD],
  ['has a single point', table([5, 20]), 60, undefined],
])('a table that %s', (_, points, capacity, health) => {
  expect(healthOf(points, capacity)).toEqual(health);
});
