import { use } from 'react';

import { useTheme, type Theme } from '@/core/theme/theme';

import { Look } from './area_look';
import { readable } from './ink';

/** Every text asks for them. */
const known = new Map<string, ReturnType<typeof makeTones>>();

/**
 * The theme's colours, and those that text needs to stay readable on every surface. The accent is that of the area,
 * unless another is given: a hash sign and six digits.
 */
export function useTones(accent?: string) {
  const { theme } = useTheme();
  const look = use(Look);
  return tonesOf(theme, accent ?? look?.accent);
}

function tonesOf(theme: Theme, accent: string | undefined) {
  // Each theme has a background of its own.
  const name = `${theme.colors.background} ${accent}`;
  const tones = known.get(name) ?? makeTones(theme, accent);
  known.set(name, tones);
  return tones;
}

function makeTones({ colors, palette, dark }: Theme, accent: string | undefined) {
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
