import type { Translate } from '@/core/i18n';

import { readVehicle } from '../api/vehicle_record';
import { commandQuestion } from './command_question';
import { OLD_AFTER } from './stale_notice';

const HOUR = 3_600_000;
const moving = readVehicle({ vindex: 1, tag: 'VAN', acc: 1, spe: 87, dt: '2026-03-10 15:00:00' });
const t: Translate = String;
const ask = (readAt: number) => commandQuestion(t, 'VAN', 'Immobilize?', moving, readAt);

test('a speed stands above the question only while it is that of the moment', () => {
  const now = Date.now();
  expect(ask(now - 20_000)).toContain('87 km/h');
  // The last one was read before the phone's clock was put back.
  for (const readAt of [now - OLD_AFTER, now + 3 * HOUR]) expect(ask(readAt)).toBe('VAN\nImmobilize?');
});
