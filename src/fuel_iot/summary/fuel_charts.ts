import type { TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';

import type { FuelLevelBands, WeeklyFuelStat } from '../api/widget';
import { IOT_ACCENT, IOT_COLORS } from '../kit';
import { dayLabel } from '../shared/labels';

/** From the emptiest tanks to the fullest. */
export const LEVELS = [
  { band: 'critical', label: 'Critical¦level of a tank', color: IOT_COLORS.bad },
  { band: 'low', label: 'Low¦level of a tank', color: IOT_COLORS.warning },
  { band: 'medium', label: 'Medium¦level of a tank', color: TONES.yellow },
  { band: 'good', label: 'Good¦level of a tank', color: IOT_COLORS.good },
  { band: 'full', label: 'Full¦level of a tank', color: IOT_ACCENT },
] as const satisfies readonly { band: keyof FuelLevelBands; label: TextKey; color: string }[];

/** The fleet's days as charts take them, the oldest first. */
export function seriesOf(stats: readonly WeeklyFuelStat[]) {
  const days = [...stats].sort((one, other) => (one.date < other.date ? -1 : Number(one.date > other.date)));
  // A day that nobody drove says nothing of how much it takes to drive.
  const driven = days.filter(({ distance }) => distance > 0);
  const labelsOf = (some: readonly WeeklyFuelStat[]) => some.map(({ date }) => dayLabel(date));
  return {
    labels: labelsOf(days),
    consumption: days.map(({ consumption }) => consumption),
    distance: days.map(({ distance }) => distance),
    ratio: {
      labels: labelsOf(driven),
      values: driven.map(({ consumption, distance }) => (consumption / distance) * 100),
    },
  };
}
