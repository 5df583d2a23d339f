/*
 * Checks how a custom range gets its first days and how the filters in force are listed and
 * removed, without drawing a screen.
 */
import { english } from '@/i18n/translator';

import type { OrganizerFilters } from '../api/filters';
import { activeFilters, withPeriod } from './filters';

/**
 * Months count from 0, so this is 15 November 2026, five minutes into the last day of a week that
 * began on Monday the 9th.
 */
const SUNDAY = new Date(2026, 10, 15, 0, 5);

test.each<[string, OrganizerFilters, string, string]>([
  ['the week before it', { period: 'week' }, '2026-11-09', '2026-11-15'],
  ['this month, after all time', { period: 'all' }, '2026-11-01', '2026-11-30'],
  [
    'what was chosen last',
    { period: 'today', dateFrom: '2026-01-02', dateTo: '2026-01-03' },
    '2026-01-02',
    '2026-01-03',
  ],
])('a range of the user’s own begins with %s', (_, before, dateFrom, dateTo) => {
  expect(withPeriod(before, 'custom', SUNDAY)).toEqual({ period: 'custom', dateFrom, dateTo });
});

test('each filter that is on can be taken away by itself', () => {
  // Equal days give a single date as label, and the empty type name falls back to "#3".
  const filters: OrganizerFilters = {
    period: 'custom',
    dateFrom: '2026-11-09',
    dateTo: '2026-11-09',
    clientId: 7,
    clientName: 'Depot',
    typeId: 3,
    typeName: '',
    classification: 2,
  };
  const active = activeFilters(filters, english);
  expect(active.map(({ label }) => label)).toEqual(['09/11/2026', 'Depot', '#3', 'Technical']);
  // Taking away one of the four must leave the other three.
  const left = active.map(({ rest }) => activeFilters(rest, english).length);
  expect(left).toEqual([3, 3, 3, 3]);
});
