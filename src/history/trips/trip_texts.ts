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
