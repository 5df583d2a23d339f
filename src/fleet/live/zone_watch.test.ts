import { fleetNow, fleetZone } from '@/core/time/fleet_clock';

import { watchZone } from './zone_watch';

const MINUTE = 60_000;
/** Ten o'clock in Douala, where the phone is. */
const NOW = Date.parse('2026-03-02T09:00:00Z');

beforeEach(() => jest.useFakeTimers({ now: NOW }));
afterEach(() => {
  fleetZone.set(undefined);
  jest.useRealTimers();
});

/** What the server writes for a clock that is so many minutes ahead of the phone's. */
const text = (minutes: number) =>
  new Date(Date.now() + (60 + minutes) * MINUTE).toISOString().replace('T', ' ').slice(0, 19);

const YEARS = 20 * 365 * 24 * 60;

test.each([
  ['vehicles in Tokyo', [480, 479, 480], '18:00'],
  ['a phone whose clock is fast', [-12, -13, -12, -12], '10:00'],
  ['one clock that is an hour ahead', [60, 0, 0, 60, 0], '10:00'],
  ['a server that lags by an hour', [-60, -61, -60, -61], '10:00'],
  ['fixes that were held up on their way', [-40, -41, -39, -40], '10:00'],
  ['dates from another century', [-YEARS, -YEARS, -YEARS, -YEARS], '10:00'],
])('%s', (_, clocks, shown) => {
  const hear = watchZone(jest.fn());
  clocks.forEach((minutes, vindex) => hear(vindex, text(minutes), 20));
  expect(fleetNow().toTimeString().slice(0, 5)).toBe(shown);
});

test('the only vehicle is believed once it has said the same for some minutes', () => {
  const hear = watchZone(jest.fn());
  // What it had to keep for itself without a network comes in faster than it was driven.
  for (let late = 62; late > 0; late -= 1) hear(1, text(-late), 1);
  expect(fleetZone.get()).toBeUndefined();
  for (let second = 0; second <= 190; second += 10) {
    hear(1, text(-60), 1);
    jest.advanceTimersByTime(10_000);
  }
  expect(fleetNow().toTimeString().slice(0, 5)).toBe('09:03');
  hear(1, text(0), 1);
  jest.advanceTimersByTime(2 * MINUTE);
  hear(1, text(0), 1);
  expect(fleetZone.get()).toBeUndefined();
});

test('vehicles in New York, and one with a wrong clock, are believed after some minutes', () => {
  const hear = watchZone(jest.fn());
  for (let turn = 0; turn < 20; turn += 1) {
    [-360, 0, -360, -361].forEach((minutes, vindex) => hear(vindex, text(minutes), 20));
    jest.advanceTimersByTime(10_000);
  }
  expect(fleetNow().toTimeString().slice(0, 5)).toBe('04:03');
});

test('what has piled up in five hours without a network moves nothing', () => {
  const hear = watchZone(jest.fn());
  for (let late = 300; late > 0; late -= 1) {
    for (const vindex of [1, 2, 3, 4]) hear(vindex, text(-late), 4);
    jest.advanceTimersByTime(3000);
    expect(fleetZone.get()).toBeUndefined();
  }
});

test('what comes in late from before a change of the clocks moves nothing', () => {
  const hear = watchZone(jest.fn());
  // The phone's clocks were put back an hour this very second.
  const offset = jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(0);
  for (const vindex of [1, 2, 3, 4]) hear(vindex, text(0), 4);
  offset.mockRestore();
  expect(fleetZone.get()).toBeUndefined();
});
