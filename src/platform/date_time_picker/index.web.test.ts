/*
 * Checks that `readDay` replaces the calendar day, keeps the time of day and takes a year below
 * 100 literally.
 */
import { readDay } from './index.web';

test.each([
  ['a day keeps the time of day', '2026-02-28', new Date(2026, 0, 31, 14, 5), new Date(2026, 1, 28, 14, 5)],
  ['a leap day', '2028-02-29', new Date(2026, 5, 15), new Date(2028, 1, 29)],
])('%s', (_name, text, before, chosen) => {
  expect(readDay(text, before)).toEqual(chosen);
});

test('a year typed short stays that year', () => {
  expect(readDay('0026-05-03', new Date(2026, 0, 1)).getFullYear()).toBe(26);
});
