/*
 * Follows an expiry value through reading, status and day text at a fixed moment, with rows on
 * both sides of the limits at 0, 7 and 10 or more days.
 */
import { dayText, readExpiry, statusOf } from './expiry';

/**
 * Late in the UTC day on purpose: midnight of the 11th is 1.5 hours away and floors to 0 days,
 * while midnight of the 10th is 22.5 hours past and floors to -1.
 */
const now = Date.parse('2026-03-10T22:30:00Z');
const colors = { online: 'green', offline: 'grey' };

test.each([
  [-1, 'Unlimited', 'green', '-'],
  ['-1', 'Unlimited', 'green', '-'],
  ['2026-03-10 23:59:00', 'Expired', '#ef4444', '10 mars 2026'],
  ['2026-03-11', 'Expires today', '#ef4444', '11 mars 2026'],
  ['2026-03-18', '7 days remaining', '#ef4444', '18 mars 2026'],
  ['2026-03-21', '10 days remaining', '#f59e0b', '21 mars 2026'],
  ['2026-4-11', '31 days remaining', 'green', '11 avril 2026'],
  ['', 'Unknown', 'grey', '-'],
  [-2, 'Unknown', 'grey', '-'],
  ['2026-02-30', 'Unknown', 'grey', '-'],
])('a subscription until %j: %s', (expire, shown, color, day) => {
  const expiry = readExpiry(expire, now);
  const { label, count, ...look } = statusOf(expiry, colors);
  // Drops a missing count, so `Unlimited` stands alone while 7 gives `7 days remaining`.
  expect([count, label].filter(Boolean).join(' ')).toBe(shown);
  expect(look.color).toBe(color);
  expect(dayText(expiry.date)).toBe(day);
});

test('the day does not depend on the phone’s zone', () => {
  // Where the tests run it is the 11th by then.
  expect(dayText(new Date('2026-03-10T23:30:00Z'))).toBe('10 mars 2026');
});
