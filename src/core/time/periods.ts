import type { TextKey } from '@/i18n/tables/text_key';

import { addDays, addMonths, addWeeks, formatDate } from './days';
import { fleetNow } from './fleet_clock';

/** Whole days, the last one included: "YYYY-MM-DD". */
export interface Days {
  firstDay: string;
  lastDay: string;
}

/** Whole minutes, from `from` on the first day to `to` on the last: "HH:MM". */
export interface Period extends Days {
  from: string;
  to: string;
}

const days = (first: Date, last = first): Days => ({ firstDay: formatDate(first), lastDay: formatDate(last) });

/** Monday to Sunday. */
export function weekOf(date: Date) {
  const monday = addDays(date, -((date.getDay() + 6) % 7));
  return days(monday, addDays(monday, 6));
}

export function monthOf(date: Date) {
  const [year, month] = [date.getFullYear(), date.getMonth()];
  return days(new Date(year, month, 1), new Date(year, month + 1, 0));
}

const yearOf = (date: Date) => days(new Date(date.getFullYear(), 0, 1), new Date(date.getFullYear(), 11, 31));

const until = (now: Date, { firstDay }: Days): Days => ({ firstDay, lastDay: formatDate(now) });

const PRESETS = {
  today: { label: 'Today', of: (now) => days(now) },
  yesterday: { label: 'Yesterday', of: (now) => days(addDays(now, -1)) },
  last7: { label: 'Last 7 days', of: (now) => days(addDays(now, -6), now) },
  last30: { label: 'Last 30 days', of: (now) => days(addDays(now, -29), now) },
  thisweek: { label: 'This week', of: (now) => until(now, weekOf(now)) },
  lastweek: { label: 'Last week', of: (now) => weekOf(addWeeks(now, -1)) },
  thismonth: { label: 'This month', of: (now) => until(now, monthOf(now)) },
  lastmonth: { label: 'Last month', of: (now) => monthOf(addMonths(now, -1)) },
  thisyear: { label: 'This year', of: (now) => until(now, yearOf(now)) },
  lastyear: { label: 'Last year', of: (now) => yearOf(addMonths(now, -12)) },
} satisfies Record<string, { label: TextKey; of: (now: Date) => Days }>;

export type Preset = keyof typeof PRESETS;

/** None reaches beyond today. Call it at the press: a drawing may be days old. */
export const presetDays = (preset: Preset, now = fleetNow()) => PRESETS[preset].of(now);

/** The options of a row of chips. */
export const presetOptions = <Name extends Preset>(...presets: Name[]) =>
  presets.map((value) => ({ value, label: PRESETS[value].label }));
