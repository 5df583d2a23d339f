/*
 * Checks how a listener's rate, its colour and the totals of a list are worked out, empty fleets
 * included.
 */
import { figuresOf, rateOf } from './link_figures';

/**
 * A total of 0 gives a progress of 0 here, not the NaN of 0 / 0.
 */
const listener = (connected: number, total: number, progress = total && connected / total) => ({
  name: '',
  devtype: '',
  port: 5010,
  connected,
  total,
  progress,
});

test.each([
  [listener(0, 4, 0.8), { rate: 80, color: '#ef4444' }],
  [listener(0, 0), { rate: 0, color: '#ef4444' }],
  [listener(3, 0, 0.5), { rate: 50, color: '#eab308' }],
  [listener(1, 4, 0.9), { rate: 90, color: '#22c55e' }],
])('%j shows as %j', (shown, expected) => {
  expect(rateOf(shown)).toEqual(expected);
});

test('a listener is down when it has trackers and hears none', () => {
  const values = (...listeners: ReturnType<typeof listener>[]) => figuresOf(listeners).map(({ value }) => value);
  // 1 of 8 is 12.5%, rounded to 13; the listener without trackers is not down.
  expect(values(listener(0, 3), listener(0, 0), listener(1, 5))).toEqual([3, '13%', '1/8', 1]);
  expect(values(listener(0, 0))).toEqual([1, '0%', '0/0', 0]);
});
