import { shortTimeAgo, timeAgo } from './time_ago';

const now = new Date(2026, 2, 2, 12, 0, 0).getTime();

it.each([
  ['2026-03-02 11:59:01', '59s', '59s'],
  ['2026-03-02 11:59:00', '1 min', '1min'],
  ['2026-03-02 11:00:00', '1h 0min', '1h'],
  ['2026-03-02 09:01:00', '2h 59min', '2h'],
  ['2026-03-01 12:00:00', '1j', '1j'],
  ['2026-03-02 12:00:10', '---', '---'],
  ['yesterday', '---', '---'],
  ['', '---', '---'],
  [undefined, '---', '---'],
])('%s was %s ago, in lists %s', (date, long, short) => {
  expect([timeAgo(date, now), shortTimeAgo(date, now)]).toEqual([long, short]);
});
