import { TONES } from '@/core/theme/tones';

/** The colours of vehicle states, features and alarms stand in shared/colors.ts, since other areas need them too. */
export const FLEET_COLORS = {
  /** A reading that asks for attention: a flat battery, too few satellites. */
  badReading: TONES.red,
  canBus: '#ff01c0',
} as const;
