import { TONES } from '@/core/theme/tones';

export const REPORT_COLORS = {
  /** What the white pages lie on, in both themes. */
  desk: '#d8dce3',
  /** Under white text, over the pages. */
  veil: '#000000b3',
  pdf: '#c0392b',
  xlsx: TONES.darkGreen,
  csv: '#3498db',
};
