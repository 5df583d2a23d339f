/*
 * Checks which warnings share the pause of ten seconds and which ignore it.
 */
import { device } from '@/platform/device/index.fake';
import { sounds } from '@/platform/sounds/index.fake';

import { warn } from './warnings';

it('warns of what goes on and on once in ten seconds, and of the rest at once', () => {
  jest.useFakeTimers();
  warn('zoneEntered');
  jest.advanceTimersByTime(9999);
  warn('speeding');
  warn('bump');
  expect([sounds.played, device.vibrations]).toEqual([
    ['info', 'warning'],
    [100, [0, 200]],
  ]);
  // Ten seconds after the zone, though only one millisecond after the bump: the bump has not begun
  // the pause anew.
  jest.advanceTimersByTime(1);
  warn('speeding');
  expect([sounds.played, device.vibrations]).toEqual([
    ['info', 'warning', 'speed'],
    [100, [0, 200], [0, 500, 200, 500]],
  ]);
});
