/*
 * Feeds small made-up samples to `breakdown` with a fixed current time and checks the figures at
 * their edges. Each device starts from the same harmless defaults, so a test names only the fields
 * that matter to it.
 */
import type { GprsDevice } from '../../api/hotline/gprs';
import { breakdown } from './breakdown';

/**
 * Months count from 0, so this is noon on 11 March 2026, local time.
 */
const NOW = new Date(2026, 2, 11, 12).getTime();
const device = (given: Partial<GprsDevice>) =>
  ({
    tag: 'A',
    dev_type: 'TX',
    gprs_vol: 0,
    gprs_limit: 0,
    battv: 0,
    linked: false,
    last_connect: '',
    ...given,
  }) as GprsDevice;
const of = (...devices: Partial<GprsDevice>[]) => breakdown(devices.map(device), NOW);

// Exactly six hours falls in the second part, as `from` is in and `to` is not. 12:30 lies after
// the current time and counts as 0 hours. A missing or unreadable date ends up in the last part.
test.each([
  ['2026-03-11 12:30:00', 0],
  ['2026-03-11 06:00:01', 0],
  ['2026-03-11 06:00:00', 1],
  ['2026-03-10 12:00:00', 2],
  ['2026-03-08 12:00:00', 3],
  ['', 3],
  ['soon', 3],
])('heard last at "%s", a tracker counts in part %d', (last_connect, part) => {
  // The second tracker has the same date but is connected, so it must not be counted.
  const { offline } = of({ last_connect }, { last_connect, linked: true });
  expect(offline).toEqual([0, 1, 2, 3].map((at) => Number(at === part)));
});

test('the most used are the eight largest, without those that used nothing', () => {
  // Nine of these are above 0, so the limit of eight drops the 1.
  const volumes = [3, 0, 9, 1, 4, 0, 2, 8, 7, 6, 5];
  const { mostUsed } = of(...volumes.map((gprs_vol) => ({ gprs_vol })));
  expect(mostUsed.map(({ value }) => value)).toEqual([9, 8, 7, 6, 5, 4, 3, 2]);
  expect(of({ gprs_vol: 0 }, { gprs_vol: 5 }).mostUsed).toHaveLength(1);
});

test('a quota is used up once it is reached, and a battery is low below 11 volts', () => {
  // The third tracker has no quota and shows 0 volts: neither counts.
  const { usedAll, lowBattery } = of(
    { gprs_vol: 100, gprs_limit: 100, battv: 10.9 },
    { gprs_vol: 99.9, gprs_limit: 100, battv: 11 },
    { gprs_vol: 100, gprs_limit: 0, battv: 0 },
  );
  expect([usedAll, lowBattery]).toEqual([1, 1]);
});

test('an empty sample has no rate, and types are told by how many there are', () => {
  expect(of().rate).toBe(0);
  // One connected out of three is 33.3 percent, rounded to 33.
  expect(of({ dev_type: '' }, { dev_type: 'DV' }, { dev_type: 'DV', linked: true })).toMatchObject({
    rate: 33,
    types: [
      { label: 'DV', value: 2 },
      { label: '—', value: 1 },
    ],
  });
});
