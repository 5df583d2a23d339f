import { today } from '@/core/time/days';

import type { ReportFormValues } from '../route_params';

/**
 * Says months later which report it was, and of which days: "Trips_Log_2026-12-21_2026-12-27_140512". The time of day ends
 * it because a phone keeps one file of each name, and a mail that isn't sent yet may still need an earlier one.
 */
export function reportFileName(title: string, values: ReportFormValues, now = new Date()) {
  const time = now.toTimeString().slice(0, 8).replaceAll(':', '');
  // Some system refuses each of these.
  return [title.trim().replace(/[\s\\/:*?"<>|]+/g, '_'), ...daysOf(values), time].join('_');
}

/** A report by the month is sent the form's days too, which then don't count. Month 0 is the whole year. */
function daysOf({ year, month, date1, date2 }: ReportFormValues) {
  if (year) return [Number(month) ? `${String(year)}-${String(month).padStart(2, '0')}` : String(year)];
  // One without a period tells how things are now.
  return new Set([date1, date2].map((day) => String(day || today())));
}
