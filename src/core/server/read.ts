/**
 * Readers for what comes from outside: server replies, stored JSON, messages of pages, links. They take any value and
 * never throw. Each gives its usual empty value, or the one that the caller names.
 */

/** A record read by field name, or a list row read by column: `row.name` or `row[12]`. */
export type Row = Readonly<Record<string | number, unknown>>;

export function text<Missing>(value: unknown, missing: Missing): string | Missing;
export function text(value: unknown): string;
export function text(value: unknown, ...missing: unknown[]) {
  if (typeof value === 'string') return value;
  if (typeof value === 'boolean' || (typeof value === 'number' && Number.isFinite(value))) return String(value);
  return missing.length ? missing[0] : '';
}

/** A number, or a text that is wholly one. */
export function number<Missing>(value: unknown, missing: Missing): number | Missing;
export function number(value: unknown): number;
export function number(value: unknown, ...missing: unknown[]) {
  const read = typeof value === 'string' && value.trim() ? Number(value) : value;
  if (typeof read === 'number' && Number.isFinite(read)) return read;
  if (typeof read === 'boolean') return Number(read);
  return missing.length ? missing[0] : 0;
}

/** The whole number that a value begins with: 12 for 12.7 and for "12 km". */
export function integer<Missing>(value: unknown, missing: Missing): number | Missing;
export function integer(value: unknown): number;
export function integer(value: unknown, ...missing: unknown[]) {
  const read = typeof value === 'string' ? Number.parseInt(value, 10) : Math.trunc(number(value, NaN));
  if (Number.isFinite(read)) return read;
  return missing.length ? missing[0] : 0;
}

/** An empty text stays one; `givenText` gives undefined for it. */
export const optionalText = (value: unknown) => text(value, undefined);
export const givenText = (value: unknown) => text(value) || undefined;
/** Null for an empty text, too. */
export const textOrNull = (value: unknown) => text(value) || null;
export const optionalNumber = (value: unknown) => number(value, undefined);
export const numberOrNull = (value: unknown) => number(value, null);

/** True for 1, "1" and true alone: where a field can hold "on" or "yes", it is `flag` that reads it. */
export const isOne = (value: unknown) => number(value) === 1;

/** True for true and 1 alone: in some fields the text "1" stands for something else. */
export const isSet = (value: unknown) => value === true || value === 1;

/** True for true, 1 and the texts that the server writes for them. */
export const flag = (value: unknown) =>
  typeof value === 'string' ? /^(1|true|on|yes)$/i.test(value.trim()) : isSet(value);

/** The reader of a text that is one of those known, or else the one that `otherwise` names. */
export const oneOf =
  <Known extends string>(known: readonly Known[], otherwise: Known) =>
  (value: unknown) =>
    known.find((one) => one === value) ?? otherwise;

/** The numbers of a row by the names that `sample` has, such as sums that the device has kept. */
export const numbers = <Names extends string>(row: Row, sample: Readonly<Record<Names, number>>) =>
  Object.fromEntries(Object.keys(sample).map((name) => [name, number(row[name])])) as Record<Names, number>;

type Lackable<Fields> = { [Name in keyof Fields]: undefined extends Fields[Name] ? Name : never }[keyof Fields];
/** Whoever makes such a record may leave out what its reader gives as undefined. */
type RecordOf<Fields> = Omit<Fields, Lackable<Fields>> & Partial<Pick<Fields, Lackable<Fields>>> extends infer All
  ? { [Name in keyof All]: All[Name] }
  : never;

/**
 * The reader of a record whose fields have one name here and on the server, each with the reader of its value. The
 * record's type comes from it, so that a further field is written once: `type Ticket = ReturnType<typeof readTicket>`.
 */
export function fields<Fields extends object>(readers: { [Name in keyof Fields]: (value: unknown) => Fields[Name] }) {
  const names = Object.keys(readers) as (keyof Fields & string)[];
  return (value: unknown) => {
    const row = record(value);
    const read: Partial<Fields> = {};
    for (const name of names) read[name] = readers[name](row[name]);
    return read as RecordOf<Fields>;
  };
}

export function isRecord(value: unknown): value is Row {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function record(value: unknown): Row {
  return isRecord(value) ? value : {};
}

/** The reader of a field that may hold a record, or nothing. */
export const ifRecord =
  <One>(read: (row: Row) => One) =>
  (value: unknown) =>
    isRecord(value) ? read(value) : undefined;

export function list(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : [];
}

export const texts = (value: unknown) => list(value).map((one) => text(one));

/** The rows of a reply, a bare list or a record that holds them in `rows`, without what is no row. */
export function rows(reply: unknown): Row[] {
  const all = Array.isArray(reply) ? reply : list(record(reply).rows);
  return all.filter((row): row is Row => typeof row === 'object' && row !== null);
}

/** The reader of a field that holds rows, each read by `read`. */
export const listOf =
  <Item>(read: (row: Row) => Item) =>
  (value: unknown) =>
    rows(value).map((row) => read(row));

/** Undefined when the text is no JSON. */
export function parseJson(source: unknown): unknown {
  if (typeof source !== 'string') return undefined;
  try {
    return JSON.parse(source);
  } catch {
    return undefined;
  }
}
