import { TONES } from '@/core/theme/tones';

import { usageColor, usedPercent } from './usage';

// The colour follows the percentage that is written beside it, which is rounded.
test.each([
  [45, 50, 90, 'orange'],
  [130, 100, 130, 'red'],
  [49.6, 100, 50, 'yellow'],
  [79.5, 100, 80, 'orange'],
  [5, 0, 0, 'green'],
] as const)('%d of %d Mo are %d percent, in %s', (gprs_vol, gprs_limit, percent, color) => {
  expect(usedPercent({ gprs_vol, gprs_limit })).toBe(percent);
  expect(usageColor(percent)).toBe(TONES[color]);
});
