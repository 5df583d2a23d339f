/** Which activities are listed. */
import { formatDate } from '@/core/time/days';
import { monthOf, presetDays, weekOf, type Days } from '@/core/time/periods';

export type FilterPeriod =
  'all' | 'today' | 'yesterday' | 'week' | 'month' | 'lastmonth' | 'quarter' | 'year' | 'custom';

export interface OrganizerFilters {
  period: FilterPeriod;
  /** "YYYY-MM-DD", for the period "custom". */
  dateFrom?: string;
  dateTo?: string;
  clientId?: number;
  clientName?: string;
  typeId?: number;
  typeName?: string;
  /** 1 to 6. */
  classification?: number;
}

export const EMPTY_FILTERS: OrganizerFilters = { period: 'all' };

/** The whole days of a period that is named; null for all time, and for one that the user chooses. */
export function periodRange(period: FilterPeriod, now = new Date()): Days | null {
  const year = now.getFullYear();
  const quarter = now.getMonth() - (now.getMonth() % 3);
  const days = (first: Date, last: Date) => ({ firstDay: formatDate(first), lastDay: formatDate(last) });
  if (period === 'today' || period === 'yesterday' || period === 'lastmonth') return presetDays(period, now);
  if (period === 'week') return weekOf(now);
  if (period === 'month') return monthOf(now);
  if (period === 'quarter') return days(new Date(year, quarter, 1), new Date(year, quarter + 3, 0));
  return period === 'year' ? days(new Date(year, 0, 1), new Date(year, 12, 0)) : null;
}

export function filtersRange({ period, dateFrom, dateTo }: OrganizerFilters, now?: Date): Days | null {
  if (period !== 'custom') return periodRange(period, now);
  return dateFrom && dateTo ? { firstDay: dateFrom, lastDay: dateTo } : null;
}

export const countActiveFilters = ({ period, clientId, typeId, classification }: OrganizerFilters) =>
  [period !== 'all', clientId, typeId, classification].filter(Boolean).length;
