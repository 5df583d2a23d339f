import type { Report } from '../types';
import { ALERT_REPORTS } from './alerts';
import { DRIVER_REPORTS } from './drivers';
import { FUEL_REPORTS } from './fuel';
import { INFORMATION_REPORTS } from './information';
import { SCORE_REPORTS } from './scores';
import { SPEED_REPORTS } from './speeds';
import { TRAILER_REPORTS } from './trailers';
import { TRIP_REPORTS } from './trips';
import { ZONE_REPORTS } from './zones';

/** By the class that a client asks for. */
export const REPORTS: Record<string, Report> = {
  ...TRIP_REPORTS,
  ...SPEED_REPORTS,
  ...ALERT_REPORTS,
  ...ZONE_REPORTS,
  ...DRIVER_REPORTS,
  ...SCORE_REPORTS,
  ...FUEL_REPORTS,
  ...INFORMATION_REPORTS,
  ...TRAILER_REPORTS,
};
