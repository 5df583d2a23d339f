import { readNumber, type NumberLimits } from '@/kit';

interface TypedNumbers<Name extends string> {
  /** Undefined for a field that was left blank. */
  numbers: Record<Name, number | undefined>;
  /** One of the texts is no number, so nothing may be saved. */
  malformed: boolean;
}

/**
 * Reads a form's number fields when it is saved, each with the limits that its `NumberField` has. Those do not hold for
 * what was stored and is as it was `opened`: it must not hold up the change of another field.
 */
export function readTyped<Name extends string>(
  typed: Record<Name, string>,
  limits: Record<Name, NumberLimits>,
  opened?: Record<Name, string>,
): TypedNumbers<Name> {
  const read = (Object.keys(limits) as Name[]).map((name) => ({
    name,
    ...readNumber(typed[name], typed[name] === opened?.[name] ? {} : limits[name]),
  }));
  return {
    numbers: Object.fromEntries(read.map(({ name, value }) => [name, value])) as Record<Name, number | undefined>,
    malformed: read.some(({ error }) => error),
  };
}
