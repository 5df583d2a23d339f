import { today } from '@/core/time/days';

import type { ReportFormValues } from '../route_params';

/** Says months later which report it was, and of which days: "Trips_Log_2026-12-21_2026-12-27". */
export function reportFileName(title: string, values: ReportFormValues) {
  // Some system refuses each of these.
  return [title.trim().replace(/[\s\\/:*?"<>|]+/g, '_'), ...daysOf(values)].join('_');
}

/** A report by the month is sent the form's days too, which then don't count. Month 0 is the whole year. */
function daysOf({ year, month, date1, date2 }: ReportFormValues) {
  if (year) return [Number(month) ? `${String(year)}-${String(month).padStart(2, '0')}` : String(year)];
  // One without a period tells how things are now.
  return new Set([date1, date2].map((day) => String(day || today())));
}
