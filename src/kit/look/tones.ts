import { useTheme } from '@/core/theme/theme';

import { readable } from './ink';

/**
 * The theme's colours, and those that text needs to stay readable on every surface. `accent` is a feature's own colour, a
 * hash sign and six digits.
 */
export function useTones(accent?: string) {
  const { theme } = useTheme();
  const { colors, palette, dark } = theme;
  /** The surface of this theme on which text is hardest to read. */
  const hardest = dark ? colors.surfaceSecondary : colors.background;
  return {
    colors,
    /** Captions, labels and hints; the theme's tertiary text is too faint to be read outdoors. */
    quiet: dark ? palette.gray[400] : palette.gray[600],
    /** Text and glyphs in the accent. */
    tint: readable(accent ?? colors.iconActive, hardest),
    /** Areas in the accent, with white text on them. */
    fill: accent ? readable(accent, palette.white) : palette.primary[600],
    error: dark ? '#f87171' : colors.danger,
    /** A given colour as text on a surface. */
    ink: (color: string) => readable(color, hardest),
  };
}
