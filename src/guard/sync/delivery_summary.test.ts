/*
 * Checks which colour, number and text the delivery summary picks, and where the clock's tolerance
 * ends.
 */
import type { OutboxItem } from '../engine/outbox';
import { PV_ACCENT, PV_DANGER, PV_OK, PV_WARN } from '../kit';
import { deliverySummary, minutesOff } from './delivery_summary';

test.each([
  ['nothing', true, '', PV_OK, 0, 'Everything is sent'],
  ['two that wait', true, 'PP', PV_ACCENT, 2, 'to send'],
  ['refused ones', true, 'DD', PV_DANGER, 2, 'failed'],
  ['both', true, 'PD', PV_DANGER, 1, 'to send'],
  ['both without a network', false, 'PD', PV_WARN, 0, 'No network'],
] as const)('%s', (_, online, items, color, count, says) => {
  // Each letter makes one item: "PD" is one pending and one dead.
  const outbox = [...items].map((letter) => ({ state: letter === 'P' ? 'PENDING' : 'DEAD' }) as OutboxItem);
  expect(deliverySummary({ outbox, online })).toMatchObject({ color, count, says });
});

test('a clock is wrong from more than five minutes on, either way', () => {
  // Exactly five minutes is still tolerated. 330,000 ms is 5.5 minutes and rounds to 6.
  expect([300_000, 300_001, 330_000, -420_000].map(minutesOff)).toEqual([0, 5, 6, 7]);
});
