/*
 * Picks the colours in a bubble: theme tones for another's, inks fitted to the fill for the user's
 * own.
 */
import { TONES } from '@/core/theme/tones';

import { laidOver, readable } from '../look/ink';
import { useTones } from '../look/tones';

/** Of all that stands in a bubble, the user's own or another's. */
export function useBubbleInks(mine: boolean) {
  const { colors, fill, quiet, tint } = useTones();
  if (!mine) {
    return { bubble: colors.surface, text: colors.text, quiet, accent: tint, link: tint, quote: colors.background };
  }
  // The quiet ink is white laid over the fill at 0.67, then passed through `readable` against that
  // fill.
  return {
    bubble: fill,
    text: TONES.white,
    accent: TONES.white,
    quote: laidOver('#000000', fill, 0.16),
    quiet: readable(laidOver(TONES.white, fill, 0.67), fill),
    link: readable('#cde8ff', fill),
  };
}

export type BubbleInks = ReturnType<typeof useBubbleInks>;
