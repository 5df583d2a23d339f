/*
 * Checks the arithmetic behind the charts and rings without drawing anything: grid lines, scaling,
 * thinning, the choice of labels and the shares of a ring.
 */
import { gridValues, labelled, linear, shares, thinned } from './scale';

// In the first row 50 / 4 is 12.5, which rounds up to a step of 20, so the grid runs on to 60. A
// given `max` ends the grid even where it is no multiple of the step.
test.each<[values: number[], max: number | undefined, grid: number[]]>([
  [[30, 40, 50], undefined, [0, 20, 40, 60]],
  [[0.1, 0.3], undefined, [0, 0.1, 0.2, 0.3]],
  [[-12, 31, NaN], undefined, [-20, 0, 20, 40]],
  [[-8, -3], undefined, [-8, -6, -4, -2, 0]],
  [[0, 0], undefined, [0, 1]],
  [[], undefined, [0, 1]],
  [[12, 140], 100, [0, 25, 50, 75, 100]],
  [[12], 70, [0, 20, 40, 60, 70]],
])('the grid of %j up to %s is %j', (values, max, grid) => expect(gridValues(values, max)).toEqual(grid));

test('a single point stands in the middle', () => expect(linear([0, 0], [10, 30])(0)).toBe(20));

test('thousands of values are thinned without losing a peak, a dip or an end', () => {
  const values = Array.from({ length: 5000 }, (_, at) => 50 + (at % 7));
  Object.assign(values, { 1234: 180, 1235: NaN, 4321: -5 });
  const kept = thinned(values, 200);
  // The 4999 known values make 100 stretches of at most 50, each keeping up to two, and the two
  // ends may come on top.
  expect(kept.length).toBeLessThanOrEqual(202);
  expect(kept).toEqual(expect.arrayContaining([0, 1234, 4321, 4999]));
  expect(kept).not.toContain(1235);
  expect(kept).toEqual([...kept].sort((one, other) => one - other));
});

// With 14 labels the step is 4, and 12 is dropped for standing too close to the last, 13. With 24,
// 20 is just far enough from 23 to stay.
test.each<[count: number, room: number, shown: number[]]>([
  [24, 6, [0, 4, 8, 12, 16, 20, 23]],
  [14, 4, [0, 4, 8, 13]],
  [3, 6, [0, 1, 2]],
  [1, 0, [0]],
  [0, 6, []],
])('of %d labels with room for %d, %j are shown', (count, room, shown) => expect(labelled(count, room)).toEqual(shown));

test('parts of a ring follow each other, and what is not above 0 takes no place', () => {
  expect(shares([1, -4, NaN, 3]).map(({ from, share }) => [from, share])).toEqual([
    [0, 0.25],
    [0.25, 0],
    [0.25, 0],
    [0.25, 0.75],
  ]);
  // A total of 0 is divided as 1, so the share is 0 and not NaN.
  expect(shares([0])).toEqual([{ from: 0, share: 0 }]);
});
