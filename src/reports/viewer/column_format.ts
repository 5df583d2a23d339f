/*
 * Turns a report's raw cell values into the text that is shown, and its column keys into labels
 * and types. A key is looked up in the tables first, and is put into words or judged by a sample
 * value when they don't have it. The type then picks the format: a tick, a rearranged date or
 * time, or an amount with its unit. A value that doesn't fit its type is mostly shown as it was
 * written.
 */
import { number } from '@/core/server/read';
import { fmtAmount } from '@/kit/values/amounts';

import type { CellValue } from '../api/reports';
import { COLUMN_LABELS, COLUMN_TYPES, type ColumnType } from './column_table';

const NOTHING = '—';
export const TICK = '✓';

/** A text for `t`. */
export function getColumnLabel(key: string): string {
  const inWords = (piece: string) => piece.charAt(0).toUpperCase() + piece.slice(1).toLowerCase();
  return COLUMN_LABELS.get(key) ?? key.split('_').map(inWords).join(' ');
}

/** `sample` is the column's value in the first row. */
export const getColumnType = (key: string, sample: CellValue | undefined) => COLUMN_TYPES.get(key) ?? guessType(sample);

function guessType(sample: CellValue | undefined): ColumnType {
  if (typeof sample === 'boolean') return 'bool';
  // 12 becomes `int`, while 12.5, null and a missing sample become `string`, so a fraction is
  // shown without grouping or rounding.
  if (typeof sample !== 'string') return Number.isInteger(sample) ? 'int' : 'string';
  if (/^\d{4}-\d\d-\d\d[ T]\d\d:\d\d/.test(sample)) return 'datetime';
  if (/^\d{4}-\d\d-\d\d$/.test(sample)) return 'date';
  return /^\d\d:\d\d(:\d\d)?$/.test(sample) ? 'time' : 'string';
}

const whole = (amount: number) => fmtAmount(Math.round(amount));

/**
 * A type listed here also counts as numeric for `isNumericType`, which the grid uses to align the
 * column to the right.
 */
const AMOUNTS: Partial<Record<ColumnType, (amount: number) => string>> = {
  speed: (amount) => `${whole(amount)} km/h`,
  // Decimals are dropped from 100 on: 99.5 reads "99.50 km", 1234.6 reads "1,235 km".
  km: (amount) => `${amount >= 100 ? whole(amount) : fmtAmount(amount, { decimals: 2 })} km`,
  liters: (amount) => `${fmtAmount(amount, { decimals: 1 })} L`,
  pct: (amount) => `${whole(amount)}%`,
  minutes: minutesText,
  // Does not go through `fmtAmount`, so the decimal point stays a point on every phone.
  coord: (amount) => amount.toFixed(6),
  int: (amount) => fmtAmount(amount),
};

/** The server's times are the account's own: they are rearranged, never read as instants. */
const MOMENTS: Partial<Record<ColumnType, [written: RegExp, shown: string]>> = {
  date: [/^(\d{4})-(\d\d)-(\d\d)[^]*/, '$3/$2/$1'],
  datetime: [/^(\d{4})-(\d\d)-(\d\d)[ T](\d\d:\d\d)[^]*/, '$3/$2/$1 $4'],
  time: [/^(\d\d:\d\d)[^]*/, '$1'],
};

export const isNumericType = (type: ColumnType) => type in AMOUNTS;

export function formatCell(value: CellValue | undefined, type: ColumnType): string {
  if (value === undefined || value === null || value === '') return NOTHING;
  const written = String(value);
  // Compared as text, so 1, '1' and true all give the tick; 0, false and 'yes' give the dash.
  if (type === 'bool') return written === '1' || written === 'true' ? TICK : NOTHING;
  const moment = MOMENTS[type];
  // Where the pattern doesn't match, `replace` returns the trimmed text as it is: a `datetime` of
  // "2024-03-05" stays so.
  if (moment) return written.trim().replace(...moment);
  const amount = number(value, undefined);
  if (amount === undefined) return type === 'minutes' ? NOTHING : written;
  return AMOUNTS[type]?.(amount) ?? written;
}

function minutesText(minutes: number) {
  if (minutes <= 0) return NOTHING;
  if (minutes < 60) return `${fmtAmount(minutes, { decimals: 1 })} mn`;
  // Rounded before they are parted, or 119.7 would read "1h 60mn".
  const rounded = Math.round(minutes);
  return `${Math.floor(rounded / 60)}h ${rounded % 60}mn`;
}
