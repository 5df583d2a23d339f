import { dateText, dayText } from '../world/clock';
import { COLUMNS, kindOf, type Column, type Kind } from './columns';
import type { Row, Say, Value } from './types';

const NUMBERS: Partial<Record<Kind, readonly [decimals: number, unit: string]>> = {
  count: [0, ''],
  km: [2, 'km'],
  speed: [0, 'km/h'],
  liters: [1, 'L'],
  percent: [0, '%'],
  degrees: [6, ''],
  force: [2, 'g'],
};

export const decimalsOf = (column: Column) => NUMBERS[kindOf(column)]?.[0];
export const isFigure = (column: Column) => kindOf(column) in NUMBERS || kindOf(column) === 'duration';
export const titleOf = (column: Column, say: Say) => say(COLUMNS[column][1], COLUMNS[column][2]);

/** For a spreadsheet, whose cells hold bare numbers. */
export function titleWithUnit(column: Column, say: Say): string {
  const unit = NUMBERS[kindOf(column)]?.[1];
  return titleOf(column, say) + (unit ? ` (${unit})` : '');
}

function durationText(duration: number): string {
  const seconds = Math.round(duration / 1000);
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60];
  return parts.map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
}

/** A value as programs get it. */
export function rawCell(column: Column, value: Value): string | number | null {
  if (typeof value === 'boolean') return Number(value);
  if (typeof value !== 'number') return value ?? null;
  const kind = kindOf(column);
  if (kind === 'duration') return durationText(value);
  if (kind === 'date') return dayText(value);
  if (kind === 'moment') return dateText(value);
  if (kind === 'time') return dateText(value).slice(11);
  return Number(value.toFixed(decimalsOf(column)));
}

export const shownMoment = (at: number) => dateText(at).replace(/^(\d+)-(\d+)-(\d+)( \d+:\d+).*/, '$3/$2/$1$4');

const formats = new Map<string, Intl.NumberFormat>();

export function shownNumber(value: number, decimals: number, say: Say): string {
  const locale = say('en-GB', 'fr-FR');
  let format = formats.get(locale + decimals);
  if (!format) {
    format = new Intl.NumberFormat(locale, { minimumFractionDigits: decimals, maximumFractionDigits: decimals });
    formats.set(locale + decimals, format);
  }
  // The standard fonts of a PDF lack the narrow blank of French numbers.
  return format.format(value).replaceAll('\u202f', '\u00a0');
}

/** A value as people read it. */
export function shownCell(column: Column, value: Value, say: Say): string {
  if (typeof value === 'boolean') return value ? say('Yes', 'Oui') : say('No', 'Non');
  if (typeof value !== 'number') return value ?? '';
  const kind = kindOf(column);
  if (kind === 'date') return shownMoment(value).slice(0, 10);
  if (kind === 'moment') return shownMoment(value);
  if (kind === 'time') return shownMoment(value).slice(11);
  const number = NUMBERS[kind];
  if (!number) return String(rawCell(column, value));
  const [decimals, unit] = number;
  return shownNumber(value, kind === 'km' && value >= 1000 ? 0 : decimals, say) + (unit && `\u00a0${unit}`);
}

/** Nothing when no column can be summed up. */
export function totalOf(columns: readonly Column[], rows: readonly Row[]): Row | undefined {
  const total: Row = {};
  for (const column of columns) {
    const how = COLUMNS[column][3];
    const values = how ? rows.map((row) => row[column]).filter((value) => typeof value === 'number') : [];
    if (!values.length) continue;
    const all = values.reduce((a, b) => (how === 'max' ? Math.max(a, b) : a + b));
    total[column] = how === 'mean' ? all / values.length : all;
  }
  return Object.keys(total).length ? total : undefined;
}
