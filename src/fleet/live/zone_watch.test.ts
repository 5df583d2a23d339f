import { fleetNow, fleetZone } from '@/core/time/fleet_clock';

import { watchZone } from './zone_watch';

const MINUTE = 60_000;
const YEARS = 20 * 365 * 24 * 60;

// Ten o'clock in Douala, where the phone is.
beforeEach(() => jest.useFakeTimers({ now: Date.parse('2026-03-02T09:00:00Z') }));
afterEach(() => {
  fleetZone.set(undefined);
  jest.useRealTimers();
});

/** What the server writes for a clock that is so many minutes ahead of the phone's. */
const text = (minutes: number) =>
  new Date(Date.now() + (60 + minutes) * MINUTE).toISOString().replace('T', ' ').slice(0, 19);

/** Every vehicle speaks every 10 s. Gives how many minutes ahead of the phone's clock the fleet's was meanwhile. */
function shownFor(minutes: number, clocks: (minute: number) => number[], connected = 20, hear = watchZone(jest.fn())) {
  const shown = new Set<number>();
  for (let minute = 0; minute < minutes; minute += 1 / 6) {
    clocks(minute).forEach((ahead, vindex) => hear(vindex, text(ahead), connected));
    shown.add(Math.round((fleetNow().getTime() - Date.now()) / MINUTE));
    jest.advanceTimersByTime(10_000);
  }
  return [...shown];
}

test.each([
  ['vehicles in Tokyo', [480, 479, 480], [0, 480]],
  ['vehicles in New York, and one with a wrong clock', [-360, 0, -360, -361], [0, -360]],
  ['a phone whose clock is fast', [-12, -13, -12, -12], [0]],
  ['some clocks that are an hour ahead', [0, 0, 0, 0, 0, 60, 60, 60, 60, 60], [0]],
  ['fixes that were held up on their way', [-40, -41, -39, -40], [0]],
  ['dates from another century', [-YEARS, -YEARS, -YEARS, -YEARS], [0]],
])('%s', (_, clocks, shown) => expect(shownFor(5, () => clocks)).toEqual(shown));

test.each([20, 1.8, 1.2])(
  'what has piled up in five hours and is worked off %d times as fast moves nothing',
  (speed) => {
    const clocks = (minute: number) => [0, 0, 0.5, 0].map((late) => Math.min(0, minute * (speed - 1) - 300) - late);
    expect(shownFor(300 / (speed - 1), clocks)).toEqual([0]);
  },
);

test('a server that lags by an hour all the time moves no fleet that was heard before', () => {
  expect(shownFor(60, (minute) => Array<number>(4).fill(minute < 1 ? 0 : -60))).toEqual([0]);
});

test('the only vehicle is believed once it has said the same for some minutes', () => {
  const hear = watchZone(jest.fn());
  expect(shownFor(4, () => [-60], 1, hear)).toEqual([0, -60]);
  expect(shownFor(2, () => [0], 1, hear)).toEqual([-60, 0]);
});

test('what comes in late from before a change of the clocks moves nothing', () => {
  const hear = watchZone(jest.fn());
  // The phone's clocks were put back an hour this very second.
  const offset = jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(0);
  for (const vindex of [1, 2, 3, 4]) hear(vindex, text(0), 4);
  jest.advanceTimersByTime(2 * MINUTE);
  for (const vindex of [1, 2, 3, 4]) hear(vindex, text(-2), 4);
  offset.mockRestore();
  expect(fleetZone.get()).toBeUndefined();
});
