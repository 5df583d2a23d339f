/*
 * Checks how many days a deadline is away and what a card says of it, with the clock held at noon
 * UTC.
 */
import { TONES } from '@/core/theme/tones';
import { fmtDate } from '@/kit';

import { daysLeft, deadlineOf, isExpiring } from './deadline';

/**
 * Months count from 0, so this is 11 March.
 */
const NOON = Date.UTC(2026, 2, 11, 12);
afterEach(() => jest.useRealTimers());

// The time of day is ignored: 23:59:59 on the 10th is twelve hours ago, yet counts as -1.
test.each([
  ['2026-03-11', 0],
  ['2026-03-12 23:59:59', 1],
  ['2026-03-10 23:59:59', -1],
  ['2026-13-11', undefined],
  ['', undefined],
])('"%s" is %s days away, by the days of UTC', (expire, days) => expect(daysLeft(expire, NOON)).toBe(days));

test('a card shows the day as it is written, coloured when it presses', () => {
  jest.useFakeTimers({ now: NOON });
  const shown = (expire: string, is_expire = true) => deadlineOf({ is_expire, expire });
  const day = (date: number) => fmtDate(new Date(2026, 2, date));
  // The 26th is 15 days away and still amber; the 27th, at 16, has no colour. `toEqual` passes
  // over a colour that is undefined.
  expect(shown('2026-03-26 00:00:00')).toEqual({ label: 'Expires', day: day(26), color: TONES.amber });
  expect(shown('2026-03-27')).toEqual({ label: 'Expires', day: day(27) });
  expect(shown('2026-03-10')).toEqual({ label: 'Expired', day: day(10), color: TONES.red });
  expect(shown('')).toEqual({ label: 'Expires', day: '—' });
  expect(shown('soon')).toEqual({ label: 'Expires', day: 'soon' });
  expect(shown('2026-03-12', false)).toBeUndefined();
  expect(isExpiring({ is_expire: false, expire: '2026-03-12' })).toBe(false);
});
