import type { TextKey } from '@/core/i18n';

import { fmtAmount } from './amounts';

export interface NumberLimits {
  min?: number;
  max?: number;
  /** Refuses decimals. */
  whole?: boolean;
  /** Three digits after a point or a comma are thousands: nobody means a third decimal here, as with money. */
  thousands?: boolean;
  /** Refuses a blank field. */
  required?: boolean;
}

const THOUSANDS = /^[+-]?[1-9]\d{0,2}([.,])\d{3}(?:\1\d{3})*$/;

/** "12,500.50" and "12.500,50": only thousands come several times or before another sign. */
const BOTH_SIGNS = /^[+-]?[1-9]\d{0,2}([.,])\d{3}(?:\1\d{3})*(?!\1)[.,]\d*$/;

interface Reading {
  /** Undefined for a blank field and for a refused text. */
  value?: number;
  /** An English text for `t`; empty when the text can be saved. */
  error: TextKey | '';
}

const DIGITS = String.raw`(?:\d{1,3}(?:[ \u00a0\u2009\u202f]\d{3})+|\d+)`;
const NUMBER = new RegExp(String.raw`^[+-]?(?:${DIGITS}(?:[.,]\d*)?|[.,]\d+)$`);

/** "15,000" is fifteen to one user and fifteen thousand to the next; "0,125" is the same to both. */
const TWO_READINGS = /^[+-]?[1-9]\d*,\d{3}$/;

/**
 * Reads what was typed into a number field, when it is saved. A comma is a point, blanks may part the thousands; where both
 * signs stand, the last one is the point. What is not wholly a number is refused: cut short it would be another number. So
 * is a comma that may as well part the thousands, unless the limits leave one reading.
 */
export function readNumber(text: string, limits: NumberLimits = {}): Reading {
  const typed = inOneWriting(text.trim().replace('−', '-'));
  if (!typed) return { error: limits.required ? 'This field is required' : '' };
  if (limits.thousands && THOUSANDS.test(typed)) return within(Number(typed.replace(/[.,]/g, '')), limits);
  if (!NUMBER.test(typed)) return { error: 'Enter a number' };
  const digits = typed.replace(/\s/g, '');
  // In much of the world a point parts the thousands.
  if (limits.whole && /\.\d{3}$/.test(digits)) return { error: 'Enter a whole number' };
  const decimal = within(Number(digits.replace(',', '.')), limits);
  if (!TWO_READINGS.test(digits)) return decimal;
  const thousands = within(Number(digits.replace(',', '')), limits);
  if (thousands.error) return decimal;
  return decimal.error || limits.whole ? thousands : { error: 'Unclear number: leave the comma out, or write a point' };
}

/** Without parted thousands, where the two signs tell which one parts them. */
function inOneWriting(typed: string) {
  if (!BOTH_SIGNS.test(typed)) return typed;
  const point = Math.max(typed.lastIndexOf('.'), typed.lastIndexOf(','));
  return `${typed.slice(0, point).replace(/[.,]/g, '')}.${typed.slice(point + 1)}`;
}

function within(value: number, { min, max, whole }: NumberLimits): Reading {
  if (whole && !Number.isInteger(value)) return { error: 'Enter a whole number' };
  if (min !== undefined && value < min) return { error: 'The number is too small' };
  if (max !== undefined && value > max) return { error: 'The number is too large' };
  return { value, error: '' };
}

/** What a number field shows for a stored number. */
export const numberText = (value: number | null | undefined) =>
  value === null || value === undefined || Number.isNaN(value) ? '' : String(value);

/** Read alike by everybody: the one sign in it has one or two digits behind it. */
const PLAIN = /^[^.,]*(?:[.,]\d{1,2})?$/;

/**
 * What a number field shows once it is left: the number that was understood, where the text may mean another one to its
 * reader. There are no thousands parted in it: a digit put behind "12,500" would make it 12.5.
 */
export function understoodText(typed: string, limits: NumberLimits): string {
  const { value } = readNumber(typed, limits);
  if (value === undefined || PLAIN.test(typed.trim())) return typed;
  const shown = limits.thousands ? amountText(value) : numberText(value);
  // Very large and very small ones are written with an exponent.
  return readNumber(shown, limits).value === value ? shown : typed;
}

/**
 * A field's text as the phone writes numbers, "12,5" in French. With more decimals it keeps its point: three behind a comma
 * may be thousands, and coordinates are copied from one application to the next.
 */
export function inPhoneWriting(text: string) {
  if (!/^-?\d+\.\d{1,2}$/.test(text)) return text;
  return fmtAmount(0.5, { decimals: 1 }).includes(',') ? text.replace('.', ',') : text;
}

/** The limits of every field for an amount of money. */
export const AMOUNT: NumberLimits = { thousands: true };

/** What an amount field shows for a stored one. Three decimals would be read as thousands. */
export function amountText(value: number) {
  const written = numberText(value);
  return /[.]\d{3}$/.test(written) ? `${written}0` : written;
}

/**
 * Reads a field that was opened with a stored number; a blank one is 0. Untouched it stays that number, though the limits
 * refuse it: it must not hold up the change of another field.
 */
export function readChanged(typed: string, stored: number, limits?: NumberLimits): Required<Reading> {
  if (typed === numberText(stored) || typed === amountText(stored)) return { value: stored, error: '' };
  return { value: 0, ...readNumber(typed, limits) };
}
