import type { Translate } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { fmtAmount } from '@/kit';

import type { TimesheetRow } from '../api/attendance';

const sumOf = (rows: readonly TimesheetRow[], value: (row: TimesheetRow) => number) =>
  rows.reduce((sum, row) => sum + value(row), 0);

/** Sums of many decimals end in 37.49999…, which would be rounded down. */
const whole = (hours: number) => Math.round(Number(hours.toFixed(6)));

/** Of all workers; the hours are whole. */
export const sumsOf = (rows: readonly TimesheetRow[]) => ({
  hours: whole(sumOf(rows, ({ total_hours }) => total_hours)),
  overtime: whole(sumOf(rows, ({ overtime }) => overtime.reduce((sum, { hours }) => sum + hours, 0))),
  absences: sumOf(rows, ({ absences }) => absences),
});

/** The longest day of the week. All workers' bars are drawn against it, so that they compare. */
export const longestDay = (rows: readonly TimesheetRow[]) => Math.max(1, ...rows.flatMap(({ hours }) => hours));

export const fmtHours = (hours: number) => fmtAmount(hours, { decimals: 1 });

const BAND_COLORS = ['#3498db', '#f5b80c', '#c0392b', '#7c2d12'];

/** What stands out in somebody's week. */
export function marksOf(row: TimesheetRow, t: Translate) {
  const { overtime, night_hours, absences, lates } = row;
  return [
    ...overtime.map(({ percent, hours }, band) => ({
      value: hours,
      label: `OT ${percent}%: ${fmtHours(hours)}h`,
      color: BAND_COLORS[band] ?? TONES.gray,
    })),
    { value: night_hours, label: `${t('Night')}: ${fmtHours(night_hours)}h`, color: '#9b59b6' },
    { value: absences, label: `${t('Absences')}: ${absences}`, color: '#c0392b' },
    { value: lates, label: `${t('Lates')}: ${lates}`, color: '#f5b80c' },
  ].filter(({ value }) => value !== 0);
}
