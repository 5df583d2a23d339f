import { TONES } from '@/core/theme/tones';

import { readable } from '../look/ink';
import { useTones } from '../look/tones';

/** Colours of text on the theme's surfaces, or on a given one, such as a panel that is dark in both themes. */
export function useInks(surface?: string) {
  const { colors, quiet, ink } = useTones();
  if (!surface) return { plain: colors.text, quiet, ink };
  const isDark = readable(TONES.white, surface) === TONES.white;
  return {
    plain: isDark ? TONES.white : '#111827',
    quiet: readable(isDark ? TONES.gray : '#4b5563', surface),
    ink: (color: string) => readable(color, surface),
  };
}
