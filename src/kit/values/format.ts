import { TONES } from '@/core/theme/tones';
import { locale } from '@/platform/locale';

/** Reads the server's "2024-05-01 10:00:00", which is local time. */
function readDate(text: string) {
  const date = new Date(text.replace(' ', 'T'));
  return Number.isNaN(date.getTime()) ? undefined : date;
}

/** The time elapsed since a date text: "12 min", "5 h", "3 j". */
export function elapsedLabel(text: string | null | undefined) {
  const date = text ? readDate(String(text)) : undefined;
  if (!date) return '—';
  const minutes = Math.max(0, Math.floor((Date.now() - date.getTime()) / 60_000));
  if (minutes < 60) return `${minutes} min`;
  const hours = Math.floor(minutes / 60);
  return hours < 48 ? `${hours} h` : `${Math.floor(hours / 24)} j`;
}

export const fmtDate = (date: Date) =>
  date.toLocaleDateString(locale.identifier() || undefined, { day: '2-digit', month: '2-digit', year: 'numeric' });

export const fmtTime = (date: Date) =>
  date.toLocaleTimeString(locale.identifier() || undefined, { hour: '2-digit', minute: '2-digit' });

/** A date text as the phone writes dates and times; what is no date is shown as it came. */
export function fmtDateTime(text: string | null | undefined) {
  if (!text) return '—';
  const date = readDate(String(text));
  return date ? `${fmtDate(date)} ${fmtTime(date)}` : String(text);
}

/** Green, yellow, orange or red for a percentage. */
export function rateColor(rate: number) {
  if (rate >= 75) return TONES.green;
  if (rate >= 50) return TONES.yellow;
  return rate >= 25 ? TONES.orange : TONES.red;
}
