import { secondsSince } from './since';

test('what has passed goes on from where it stood when the clock is put back', () => {
  jest.useFakeTimers({ now: 10_000_000 });
  const seconds = secondsSince(Date.now() - 60_000);
  expect(seconds()).toBe(60);
  jest.setSystemTime(Date.now() - 3 * 3_600_000);
  expect(seconds()).toBe(60);
  jest.advanceTimersByTime(5000);
  expect(seconds()).toBe(65);
  // Begun before the clock was put back, and only shown now.
  expect(secondsSince(Date.now() + 3_600_000)()).toBe(0);
});
