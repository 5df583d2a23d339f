import { useState } from 'react';

import { addDays, formatDate, formatTime, readDate, startOf, today } from '@/core/time/days';
import { useOpening } from '@/core/time/opening';
import type { Period } from '@/core/time/periods';

interface Opened {
  date1?: string;
  time1?: string;
  date2?: string;
  time2?: string;
}

export function openingPeriod({ date1, time1, date2, time2 }: Opened = {}): Period {
  const firstDay = isDay(date1) ? date1 : today();
  return {
    firstDay,
    lastDay: isDay(date1) && isDay(date2) && date2 > date1 ? date2 : firstDay,
    from: isTime(time1) ? time1 : '00:00',
    to: isTime(time2) ? time2 : '23:59',
  };
}

/** The period that a page shows, how to choose another, and whether it is still the one that it began with. */
export function usePeriod(params?: Opened) {
  const opening = useOpening(() => openingPeriod(params));
  const [chosen, choose] = useState<Period>();
  return [chosen ?? opening, choose, !chosen] as const;
}

/** The period between two moments. */
export function periodBetween(start: Date, end: Date): Period {
  return inOrder({
    firstDay: formatDate(start),
    lastDay: formatDate(end),
    from: formatTime(start),
    to: formatTime(end),
  });
}

/** One day later or earlier than the first day, over the same times; undefined where that lies in the future. */
export function neighbour({ firstDay, from, to }: Period, days: 1 | -1): Period | undefined {
  const day = formatDate(addDays(startOf(firstDay), days));
  return day > today() ? undefined : inOrder({ firstDay: day, lastDay: day, from, to });
}

/** An end before its start means the night that follows. */
function inOrder(period: Period): Period {
  const { firstDay, from, to } = period;
  const lastDay = period.lastDay > firstDay ? period.lastDay : firstDay;
  const isOverNight = lastDay === firstDay && to < from;
  return { ...period, lastDay: isOverNight ? formatDate(addDays(startOf(firstDay), 1)) : lastDay };
}

const isDay = (text: string | undefined): text is string =>
  /^\d{4}-\d\d-\d\d$/.test(text ?? '') && readDate(text) !== undefined;

const isTime = (text: string | undefined): text is string => /^([01]\d|2[0-3]):[0-5]\d$/.test(text ?? '');
