/** How the filters of the activities are chosen and told. */
import { titleOf, type TextKey, type Translate } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { startOf } from '@/core/time/days';
import type { Days } from '@/core/time/periods';
import { fmtDate } from '@/kit/values/format';

import { filtersRange, periodRange, type FilterPeriod, type OrganizerFilters } from '../api/filters';
import { ORG_ACCENT } from '../kit';
import { classOf } from '../shared/classifications';

export const PERIODS: readonly { value: FilterPeriod; label: TextKey }[] = [
  { value: 'all', label: 'All time' },
  { value: 'today', label: 'Today' },
  { value: 'yesterday', label: 'Yesterday' },
  { value: 'week', label: 'This week' },
  { value: 'month', label: 'This month' },
  { value: 'lastmonth', label: 'Last month' },
  { value: 'quarter', label: 'This quarter' },
  { value: 'year', label: 'This year' },
  { value: 'custom', label: 'Custom range' },
];

/** A range of the user's own begins with the days of the period before it, and later with those chosen last. */
export function withPeriod(filters: OrganizerFilters, period: FilterPeriod, now = new Date()): OrganizerFilters {
  if (period !== 'custom') return { ...filters, period };
  const days = periodRange(filters.period, now) ?? periodRange('month', now);
  const { dateFrom = days?.firstDay, dateTo = days?.lastDay } = filters;
  return { ...filters, period, dateFrom, dateTo };
}

export function daysLabel({ firstDay, lastDay }: Days) {
  const [first, last] = [firstDay, lastDay].map((day) => fmtDate(startOf(day)));
  return first === last ? first! : `${first} → ${last}`;
}

/** One filter that is on. */
interface ActiveFilter {
  label: string;
  color: string;
  /** What is left when it is taken away. */
  rest: OrganizerFilters;
}

export function activeFilters(filters: OrganizerFilters, t: Translate): ActiveFilter[] {
  const { period, clientId, clientName, typeId, typeName, classification } = filters;
  const active: ActiveFilter[] = [];
  if (period !== 'all') {
    // A period with a name is called by it: its days move on at midnight.
    const days = period === 'custom' ? filtersRange(filters) : null;
    const label = days ? daysLabel(days) : t(PERIODS.find(({ value }) => value === period)!.label);
    active.push({ label, color: ORG_ACCENT, rest: { ...filters, period: 'all' } });
  }
  if (clientId) {
    const rest = { ...filters, clientId: undefined, clientName: undefined };
    active.push({ label: clientName || `#${clientId}`, color: '#06b6d4', rest });
  }
  if (typeId) {
    const rest = { ...filters, typeId: undefined, typeName: undefined };
    active.push({ label: typeName || `#${typeId}`, color: TONES.amber, rest });
  }
  if (classification) {
    const kind = classOf(classification);
    active.push({ label: titleOf(t, kind), color: kind.color, rest: { ...filters, classification: undefined } });
  }
  return active;
}
