/** Whether two values, or a record and one that was sent, are the same. */
import { fold } from '../text/finder';

export const isSame = (one: unknown, other: unknown) =>
  Object.is(one, other) || JSON.stringify(one) === JSON.stringify(other);

export function isLike(row: object, record: object) {
  const there = row as Record<string, unknown>;
  const told = Object.entries(record).filter(
    ([name, value]) => name !== 'id' && isPlain(value) && isGiven(there[name]),
  );
  return told.length > 0 && told.every(([name, value]) => isAsSent(there[name], value));
}

/** The server may write texts, numbers and empty fields in another way than they were sent. */
export const isAsSent = (there: unknown, sent: unknown) =>
  isPlain(there) && isPlain(sent) && [written(sent), inCents(sent)].includes(written(there));

/** Many servers keep two decimals. */
const inCents = (value: unknown) => (typeof value === 'number' ? written(value.toFixed(2)) : undefined);

export const isAlike = (one: unknown, other: unknown) => isSame(one, other) || isAsSent(one, other);

const isPlain = (value: unknown) => typeof value !== 'object' || value === null;
const isGiven = (value: unknown) => value !== undefined && typeof value !== 'object';

function written(value: unknown) {
  const text = plain(String(value ?? '')).replace(/,$/, '');
  return /^-?\d{1,12}(\.\d+)?$/.test(text) ? String(Number(text)) : text;
}

/** Servers write blanks, quotes and accents in their own way. */
export const plain = (text: string) => fold(text).replace(/[\s'"`´‘-‟]/g, '');
