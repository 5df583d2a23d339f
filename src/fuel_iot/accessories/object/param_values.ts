/** From what is typed into the form of an action or event to what is sent. */
import { readNumber } from '@/kit';

import type { AffordanceParam } from '../../api/accessories';
import { nameOfPart } from '../catalog/affordance_text';

/** What is typed, by the parameter's id. */
export type Typed = Readonly<Record<string, string>>;

const WHOLE = /\b(big|small|tiny|u)?int(eger)?\d*\b/i;
const DECIMAL = /\b(float|double|number|decimal)\d*\b/i;

export const isWhole = ({ data_type }: AffordanceParam) => WHOLE.test(data_type);

/** It has a number field. Where only some values are allowed, those are chosen from. */
export const isNumeric = (param: AffordanceParam) =>
  !param.allowed.length && (isWhole(param) || DECIMAL.test(param.data_type));

export const presetsOf = (params: readonly AffordanceParam[]): Typed =>
  Object.fromEntries(params.map(({ id, default_value }) => [id, default_value]));

interface Ready {
  values: Typed;
  /** Names of required ones that are blank. */
  missing: string[];
  /** Names of those that should be numbers. */
  malformed: string[];
}

/** With all its digits: that of a card has more than a number holds, and may begin with 0. */
function digitsOf(text: string, value: number | undefined) {
  const typed = text.replace(/\s/g, '').replace('−', '-');
  const decimal = typed.replace(',', '.').replace(/\.$/, '');
  if (value === undefined || Number(decimal) === value) return decimal;
  const whole = typed.replace(',', '');
  return Number(whole) === value ? whole : String(value);
}

/**
 * Texts go as they were typed. "2,5" is sent as 2.5, since a tracker may take the comma for the number's end; what is no
 * number would be one that nobody meant.
 */
export function readParams(params: readonly AffordanceParam[], typed: Typed): Ready {
  const values: Record<string, string> = {};
  const missing: string[] = [];
  const malformed: string[] = [];
  for (const param of params) {
    const text = typed[param.id] ?? '';
    const read = isNumeric(param) ? readNumber(text, { whole: isWhole(param) }) : undefined;
    if (param.required && !text.trim()) missing.push(nameOfPart(param));
    else if (read?.error) malformed.push(nameOfPart(param));
    else values[param.id] = read ? digitsOf(text, read.value) : text;
  }
  return { values, missing, malformed };
}
