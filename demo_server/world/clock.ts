const two = (value: number) => (value < 10 ? `0${value}` : String(value));

export function dayText(time: number): string {
  const date = new Date(time);
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

/** The platform's date text, in local time. */
export function dateText(time: number): string {
  const date = new Date(time);
  return `${dayText(time)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
}

/** Reads "2025-03-01", with a time of "08:00" or "08:00:00" after a blank or given apart; NaN when it is none. */
export function readDate(day: string | undefined, time = ''): number {
  const match = /^(?!0000)(\d{4})-(\d\d?)-(\d\d?)(?:[ T](\d\d?):(\d\d)(?::(\d\d))?)?/.exec(
    `${day ?? ''} ${time}`.trim(),
  );
  if (!match) return NaN;
  const [year = 0, month = 1, date = 1, hour = 0, minute = 0, second = 0] = match
    .slice(1)
    .map((part) => Number(part ?? 0));
  return new Date(year, month - 1, date, hour, minute, second).getTime();
}

/** An hour of the local clock as hours from midnight UTC of the same date, by the offset that holds at `now`. */
export const localHour = (hour: number, now: number) => hour + new Date(now).getTimezoneOffset() / 60;

/** Of the same day, or of one so many days later, across a change of the clocks too. */
export function midnight(now: number, later = 0): number {
  return new Date(now).setHours(24 * later, 0, 0, 0);
}

/** A day at the hour of another moment, so that what is written down in a day keeps its order. */
export const onDay = (day: number, moment: number) => midnight(day) + moment - midnight(moment);
