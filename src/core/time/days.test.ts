import { execFileSync } from 'node:child_process';

import { addMonths, formatDate, readDate, startOf } from './days';
import { presetDays, type Preset } from './periods';

test.each([
  ['2027-01-05', new Date(2027, 0, 5)],
  ['2027-1-5 7:05', new Date(2027, 0, 5, 7, 5)],
  ['2028-02-29 23:59:59', new Date(2028, 1, 29, 23, 59, 59)],
  ['2027-01-05T10:00:00.250Z', new Date(Date.UTC(2027, 0, 5, 10, 0, 0, 250))],
  ['2027-01-05T10:00:00-03:30', new Date(Date.UTC(2027, 0, 5, 13, 30))],
  ['0000-00-00', undefined],
  ['0000-00-00 00:00:00', undefined],
  ['2027-02-29', undefined],
  ['2027-01-05 24:10', undefined],
  ['Truck 1', undefined],
  [null, undefined],
])('%s is read as %s', (text, date) => {
  expect(readDate(text)).toEqual(date);
});

test.each([
  ['2027-01-31', 1, '2027-02-28'],
  ['2028-03-31', -1, '2028-02-29'],
  ['2026-12-15', 14, '2028-02-15'],
])('%s and %d months is %s', (day, months, expected) => {
  expect(formatDate(addMonths(startOf(day), months))).toBe(expected);
});

test.each<[Preset, string, string, string]>([
  ['yesterday', '2027-01-01', '2026-12-31', '2026-12-31'],
  ['last7', '2027-03-10', '2027-03-04', '2027-03-10'],
  ['thisweek', '2027-01-03', '2026-12-28', '2027-01-03'],
  ['lastweek', '2027-01-04', '2026-12-28', '2027-01-03'],
  ['thismonth', '2027-03-01', '2027-03-01', '2027-03-01'],
  ['lastmonth', '2027-03-31', '2027-02-01', '2027-02-28'],
])('%s on %s', (preset, day, firstDay, lastDay) => {
  expect(presetDays(preset, startOf(day, '00:05'))).toEqual({ firstDay, lastDay });
});

// A process has one zone. Santiago has no midnight on 5 September 2027.
test.each([
  ['America/New_York', '2027-03-14', '2027-03-15'],
  ['America/Santiago', '2027-09-05', '2027-09-06'],
  ['Asia/Tokyo', '2027-01-05', '2027-01-06'],
])('in %s the day %s stays itself, and the next is one away', (TZ, day, next) => {
  const script = `const { addDays, daysBetween, formatDate, readDate } = require('./src/core/time/days.ts');
    const day = readDate('${day}');
    console.log(formatDate(day), formatDate(addDays(day, 1)), daysBetween(day, readDate('${next}')))`;
  const said = execFileSync(process.execPath, ['--import', 'tsx', '-e', script], {
    env: { ...process.env, TZ, FORCE_COLOR: '0' },
  });
  expect(String(said).trim()).toBe(`${day} ${next} 1`);
});
