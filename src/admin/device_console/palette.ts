import type { ThemeColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';

/** The console is dark in both themes, like the instruments beside which it is used. */
export const DK = {
  bg: '#070b16',
  panel: '#0e1524',
  panel2: '#0b1120',
  border: '#1b2740',
  text: '#e8f0ff',
  dim: '#7286ad',
  neon: '#22d3ee',
  green: TONES.green,
  amber: TONES.amber,
  red: TONES.red,
  violet: TONES.violet,
  /** An arc's track, and bars that aren't lit. */
  track: '#182238',
  /** The ground of what was just pressed. */
  busy: '#22d3ee33',
} as const;

/** The same for the kit's controls. */
export const DK_THEME: Partial<ThemeColors> = {
  background: DK.bg,
  surface: DK.panel,
  surfaceSecondary: DK.border,
  border: DK.border,
  divider: DK.border,
  text: DK.text,
  textTertiary: DK.dim,
  inputBackground: DK.panel2,
  inputBorder: DK.border,
  inputBorderFocused: DK.neon,
};
