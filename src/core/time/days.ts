/** Days and times as the phone's own calendar has them. The server writes and takes local time too. */
import { fleetNow } from './fleet_clock';

const two = (value: number) => String(value).padStart(2, '0');

/** The local day as the server takes it: "YYYY-MM-DD". Such texts compare as their days do. */
export const formatDate = (date: Date) =>
  [String(date.getFullYear()).padStart(4, '0'), two(date.getMonth() + 1), two(date.getDate())].join('-');

/** The local time of day as the server takes it: "HH:MM". */
export const formatTime = (date: Date) => `${two(date.getHours())}:${two(date.getMinutes())}`;

/** The fleet's day, which the server's is. */
export const today = () => formatDate(fleetNow());

const MOMENT = /^(\d{4})-(\d\d?)-(\d\d?)(?:[ T](\d\d?):(\d\d)(?::(\d\d)(\.\d+)?)?(Z|[+-]\d\d:?\d\d)?)?$/;

/**
 * Reads "2027-01-05", with or without a time, as local time unless it names its zone. Undefined for anything else, the
 * server's "0000-00-00" and a 30 February included.
 */
export function readDate(text: string | null | undefined): Date | undefined {
  const parts = MOMENT.exec(text?.trim() ?? '');
  if (!parts) return undefined;
  const part = (position: number) => Number(parts[position] ?? 0);
  const [year, month, day] = [part(1), part(2) - 1, part(3)];
  const time = [part(4), part(5), part(6), Math.round(part(7) * 1000)] as const;
  const isDay = year >= 1000 && month >= 0 && month < 12 && day > 0 && (day < 29 || day <= daysIn(year, month));
  if (!isDay || time[0] > 23 || time[1] > 59 || time[2] > 59) return undefined;
  const zone = parts[8];
  return zone ? new Date(Date.UTC(year, month, day, ...time) - offsetOf(zone)) : new Date(year, month, day, ...time);
}

/** For a day and a time of our own making; one that is none gives an invalid date. */
export const startOf = (day: string, time = '00:00') => readDate(`${day} ${time}`) ?? new Date(NaN);

/** Steps keep the time of day, also across a change of the clocks. */
export function addDays(date: Date, days: number) {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

export const addWeeks = (date: Date, weeks: number) => addDays(date, 7 * weeks);

/** A month after 31 January is the last of February. */
export function addMonths(date: Date, months: number) {
  const [year, month] = [date.getFullYear(), date.getMonth() + months];
  const moved = new Date(date);
  moved.setFullYear(year, month, Math.min(date.getDate(), daysIn(year, month)));
  return moved;
}

/** How many midnights lie between the two; below 0 when the second is the earlier. */
export function daysBetween(first: Date, second: Date) {
  const count = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;
  return count(second) - count(first);
}

const daysIn = (year: number, month: number) => new Date(Date.UTC(year, month + 1, 0)).getUTCDate();

function offsetOf(zone: string) {
  if (zone === 'Z') return 0;
  const minutes = Number(zone.slice(1, 3)) * 60 + Number(zone.slice(-2));
  return (zone.startsWith('-') ? -minutes : minutes) * 60_000;
}
