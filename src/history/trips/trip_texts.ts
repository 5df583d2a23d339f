import { formatDate, formatTime, readDate } from '@/core/time/days';
import type { Period } from '@/core/time/periods';
import type { TripRow } from '@/fleet/api/history';

/** Day and time of the server's "YYYY-MM-DD hh:mm:ss"; either can be missing. */
function parts(moment: string) {
  const [day = '', time = ''] = moment.split(' ');
  return { day, time: time.slice(0, 5) };
}

/** Hours and minutes, after the day and month where a page holds several days. */
export function momentText(moment: string, withDay: boolean) {
  if (!moment) return '--:--';
  const { day, time } = parts(moment);
  const clock = time || day.slice(0, 5);
  return withDay ? `${day.slice(8, 10)}/${day.slice(5, 7)} ${clock}` : clock;
}

/** From the start of one trip to the end of another, as other pages take a period; `missing` fills the gaps. */
export function spanOf(first: TripRow, last: TripRow, missing: Period) {
  const [start, stop] = [parts(first.startDate), parts(last.stopDate)];
  return {
    date1: start.day || missing.firstDay,
    time1: start.time || missing.from,
    date2: stop.day || missing.lastDay,
    time2: stop.time || missing.to,
  };
}

/** A trip's own period, with the stop that follows: it lasts up to the next trip, or to the end of the page's period. */
export function spanWithStop(trip: TripRow, next: TripRow | undefined, page: Period) {
  const span = spanOf(trip, trip, { ...page, from: '00:00', to: '23:59' });
  const end = next ? minuteBefore(next.startDate) : { date2: page.lastDay, time2: page.to };
  const isLater = end && `${end.date2} ${end.time2}` > `${span.date2} ${span.time2}`;
  return isLater ? { ...span, ...end } : span;
}

/** The server counts the last minute in, and the next trip would show too. */
function minuteBefore(moment: string) {
  const start = readDate(moment);
  const end = start && new Date(start.getTime() - 60_000);
  return end && { date2: formatDate(end), time2: formatTime(end) };
}
