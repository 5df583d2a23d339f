import { TONES } from '@/core/theme/tones';
import { readDate } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import { spanText } from '@/core/time/spans';
import { locale } from '@/platform/locale';

/** The time elapsed since a date text of the server: "12 min", "5 h", "3 j". */
export function elapsedLabel(text: string | null | undefined) {
  const date = readDate(text);
  if (!date) return '—';
  return spanText(Math.max(0, Math.floor((fleetNow().getTime() - date.getTime()) / 60_000)));
}

/**
 * A way to write dates, in the phone's locale unless one is named. Its formatter is kept, as making one takes a phone
 * milliseconds; it holds on to its zone, so a phone that has travelled gets a new one. Years and months are those of the
 * reports and of the calendar's grid, in Thai and Persian too.
 */
export function dateWriter(options: Intl.DateTimeFormatOptions, language?: string) {
  let kept: { place: string; formatter: Intl.DateTimeFormat } | undefined;
  return (date: Date) => {
    const tag = language ?? (locale.identifier() || undefined);
    const place = `${tag} ${new Date().getTimezoneOffset()}`;
    if (kept?.place !== place)
      kept = { place, formatter: new Intl.DateTimeFormat(tag, { calendar: locale.calendar ?? 'gregory', ...options }) };
    return Number.isNaN(date.getTime()) ? '—' : kept.formatter.format(date);
  };
}

export const fmtDate = dateWriter({ day: '2-digit', month: '2-digit', year: 'numeric' });

export const fmtTime = dateWriter({ hour: '2-digit', minute: '2-digit' });

/** A date text as the phone writes dates and times; what is no date is shown as it came, the server's zeros not. */
export const fmtDateTime = (text: string | null | undefined) =>
  rewritten(text, (date) => `${fmtDate(date)} ${fmtTime(date)}`);

/** The same without the time. */
export const fmtDay = (text: string | null | undefined) => rewritten(text, fmtDate);

function rewritten(text: string | null | undefined, write: (date: Date) => string) {
  if (!text || text.startsWith('0000-00-00')) return '—';
  const date = readDate(text);
  return date ? write(date) : text;
}

/** Green, yellow, orange or red for a percentage. */
export function rateColor(rate: number) {
  if (rate >= 75) return TONES.green;
  if (rate >= 50) return TONES.yellow;
  return rate >= 25 ? TONES.orange : TONES.red;
}
