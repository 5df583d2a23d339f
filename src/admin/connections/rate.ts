import { TONES } from '@/kit';

/** How good a share of connected vehicles is, to the operators. The fleet's own sheet is content a little earlier. */
export function connectionColor(rate: number) {
  if (rate >= 80) return TONES.green;
  if (rate >= 50) return TONES.amber;
  return rate >= 25 ? TONES.orange : TONES.red;
}

/** Whole percent, 0 where there is nothing to connect. */
export const connectedShare = (online: number, all: number) => (all > 0 ? Math.round((online / all) * 100) : 0);
