import type { TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { readDate } from '@/core/time/days';
import { dateWriter } from '@/kit/values/format';

const DAY = 86_400_000;
const SOON = 7;
const THIS_MONTH = 30;

export interface Expiry {
  unlimited: boolean;
  /** 00:00 UTC of the day; undefined when there is none or it is no date. */
  date?: Date;
  /** Whole days from now until then, below 0 when it has passed. */
  days: number;
}

export function readExpiry(expire: number | string, now = Date.now()): Expiry {
  const text = String(expire);
  const date = text === '-1' ? undefined : readDay(text.slice(0, 10));
  return { unlimited: text === '-1', date, days: date ? Math.floor((date.getTime() - now) / DAY) : 0 };
}

function readDay(text: string) {
  const day = readDate(text);
  return day && new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate()));
}

const inFrench = dateWriter({ day: '2-digit', month: 'long', year: 'numeric', timeZone: 'UTC' }, 'fr-FR');

/** The day itself, wherever the phone is; the platform writes it in French for everybody. */
export const dayText = (date: Date | undefined) => (date ? inFrench(date) : '-');

const RED = TONES.red;
const AMBER = TONES.amber;

interface Status {
  /** A translation key. */
  label: TextKey;
  /** Stands before the label. */
  count?: number;
  color: string;
  icon: 'checkmark-circle' | 'warning' | 'clock';
}

export function statusOf({ unlimited, date, days }: Expiry, colors: { online: string; offline: string }): Status {
  if (unlimited) return { label: 'Unlimited', color: colors.online, icon: 'checkmark-circle' };
  if (!date) return { label: 'Unknown', color: colors.offline, icon: 'clock' };
  if (days < 0) return { label: 'Expired', color: RED, icon: 'warning' };
  if (days === 0) return { label: 'Expires today', color: RED, icon: 'warning' };
  const remaining = { label: 'days remaining', count: days } as const;
  if (days <= SOON) return { ...remaining, color: RED, icon: 'warning' };
  return { ...remaining, color: days <= THIS_MONTH ? AMBER : colors.online, icon: 'clock' };
}
