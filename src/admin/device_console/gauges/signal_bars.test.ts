import { signalBars } from './signal_bars';

test.each([
  [-70, 5],
  [-85, 3],
  [-105, 1],
  [-115, 0],
  [0, 0],
  [2.6, 3],
  [9, 5],
])('a level of %d lights %d bars', (level, bars) => {
  expect(signalBars(level)).toBe(bars);
});
