import { readDate } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import { fleetNow } from '@/core/time/fleet_clock';

const MINUTE = 60;
const HOUR = 3600;
const DAY = 86_400;

/** Whole seconds since a date text of the server, which is local time; undefined for what is no date or lies ahead. */
function secondsSince(date: string | undefined, now = fleetNow().getTime()): number | undefined {
  const seconds = Math.floor((now - (readDate(date)?.getTime() ?? NaN)) / 1000);
  return seconds >= 0 ? seconds : undefined;
}

/** "42s", "7 min", "3h 5min", "2j"; "---" when there is nothing to tell. */
export function timeAgo(date: string | undefined, now?: number): string {
  const seconds = secondsSince(date, now);
  if (seconds === undefined) return '---';
  if (seconds < MINUTE) return `${seconds}s`;
  if (seconds < HOUR) return `${Math.floor(seconds / MINUTE)} min`;
  if (seconds < DAY) return `${Math.floor(seconds / HOUR)}h ${Math.floor((seconds % HOUR) / MINUTE)}min`;
  return `${Math.floor(seconds / DAY)}j`;
}

/** The shorter form of lists: "42s", "5min", "3h", "2j". */
export function shortTimeAgo(date: string | undefined, now?: number): string {
  const seconds = secondsSince(date, now);
  if (seconds === undefined) return '---';
  if (seconds < MINUTE) return `${seconds}s`;
  if (seconds < HOUR) return `${Math.floor(seconds / MINUTE)}min`;
  return seconds < DAY ? `${Math.floor(seconds / HOUR)}h` : `${Math.floor(seconds / DAY)}j`;
}

/** The time elapsed since a date text of the server, kept up to date. */
export const useTimeAgo = (date: string | undefined, form = timeAgo) => useEachSecond(() => form(date));
