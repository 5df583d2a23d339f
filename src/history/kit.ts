import { TONES } from '@/core/theme/tones';

/** The colours of vehicle states, features and alarms are the fleet's: fleet/shared/colors.ts. */
export const HISTORY_COLORS = {
  /** The pages of a vehicle's parameters and of the groups. */
  settings: '#495057',
  /** Distances, and the way that was driven. */
  distance: TONES.blue,
  overLimit: TONES.red,
} as const;
