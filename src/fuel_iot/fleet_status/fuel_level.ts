import type { FleetFuelStatus } from '../api/monitoring';
import { IOT_COLORS } from '../kit';

type Level = Pick<FleetFuelStatus, 'fuel' | 'alarm_low_level_pct' | 'alarm_critical_level_pct'>;

export const LEVEL_COLORS = {
  unknown: IOT_COLORS.off,
  critical: IOT_COLORS.bad,
  low: IOT_COLORS.warning,
  normal: IOT_COLORS.good,
} as const;

/** How full a tank is by its vehicle's own thresholds; 0 is one that isn't set. */
export function levelClass(of: Level): keyof typeof LEVEL_COLORS {
  const { fuel, alarm_low_level_pct: low, alarm_critical_level_pct: critical } = of;
  if (fuel === null) return 'unknown';
  if (critical > 0 && fuel <= critical) return 'critical';
  return low > 0 && fuel <= low ? 'low' : 'normal';
}

export const isLow = (of: Level) => ['critical', 'low'].includes(levelClass(of));
