import type { Param, Value, Values } from './types';

/** Reads "key=value" lines. */
export function readLines(text = ''): Record<string, string> {
  const pairs = text.split(/\r?\n/).flatMap((line) => {
    const at = line.indexOf('=');
    return at > 0 ? [[line.slice(0, at).trim(), line.slice(at + 1).trim()]] : [];
  });
  return Object.fromEntries(pairs);
}

export const inWords = (values: Values) =>
  Object.entries(values)
    .map(([name, value]) => `${name} = ${value}`)
    .join(', ');

/** A number where one is wanted; nothing when the text is none. */
export function readValue(text: string, type: Param['type']): Value | undefined {
  if (type === 'string') return text;
  const value = text.trim() ? Number(text.replace(',', '.')) : NaN;
  return Number.isFinite(value) && (type === 'float' || Number.isInteger(value)) ? value : undefined;
}

/** The values of an action or event, or what is wrong with them. */
export function checked(params: readonly Param[] = [], given: Record<string, string>): Values | string {
  const values: Values = {};
  for (const { id, label, type, required, allowed, range, preset } of params) {
    const text = given[id] ?? '';
    if (!text.trim()) {
      if (required) return `The parameter "${label}" is missing.`;
      if (preset !== undefined) values[id] = preset;
      continue;
    }
    const value = readValue(text, type);
    if (value === undefined) return `"${label}" must be a number.`;
    if (allowed && !allowed.includes(text)) return `"${label}" must be one of ${allowed.join(', ')}.`;
    if (range && (Number(value) < range[0] || Number(value) > range[1]))
      return `"${label}" must lie between ${range[0]} and ${range[1]}.`;
    values[id] = value;
  }
  return values;
}

const TERM = /^\s*(\w+)\s*(<=|>=|==|!=|<>|<|>|=)\s*(.+?)\s*$/;

/** "level < 10" or "door = open and battery < 20", tried on an event's data; nothing when it can't be read. */
export function holds(condition: string, data: Values): boolean | undefined {
  if (!condition.trim()) return true;
  let all = true;
  for (const term of condition.split(/\s+and\s+|&&/i)) {
    const [, name = '', sign = '', text = ''] = TERM.exec(term) ?? [];
    if (!name) return undefined;
    all &&= compare(data[name], sign, text.replace(/^["']|["']$/g, ''));
  }
  return all;
}

function compare(value: Value | undefined, sign: string, text: string): boolean {
  if (value === undefined) return false;
  const numbers = [Number(value), Number(text)];
  const texts = [String(value).toLowerCase(), text.toLowerCase()];
  const [a = 0, b = 0] = numbers.every(Number.isFinite) ? numbers : texts;
  if (sign === '<') return a < b;
  if (sign === '>') return a > b;
  if (sign === '<=') return a <= b;
  if (sign === '>=') return a >= b;
  return (a === b) === !['!=', '<>'].includes(sign);
}
