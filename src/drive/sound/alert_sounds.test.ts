/*
 * Checks with faked time that all calls of `voiceAlert` share one pause.
 */
import { device } from '@/platform/device/index.fake';
import { sounds } from '@/platform/sounds/index.fake';

import { voiceAlert } from './alert_sounds';

it('warns once in ten seconds, whoever calls and however urgent it is', () => {
  jest.useFakeTimers();
  voiceAlert('Zone Dépôt', 'info');
  jest.advanceTimersByTime(9999);
  // Dropped one millisecond early, and it does not prolong the pause: the same call sounds right
  // after.
  voiceAlert('Survitesse', 'speed');
  expect([sounds.played, device.vibrations]).toEqual([['info'], [100]]);
  jest.advanceTimersByTime(1);
  voiceAlert('Survitesse', 'speed');
  expect([sounds.played, device.vibrations]).toEqual([
    ['info', 'speed'],
    [100, [0, 500, 200, 500]],
  ]);
});
