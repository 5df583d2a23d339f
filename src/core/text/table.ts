/**
 * What belongs to names that come from the server or a user. A plain object also answers to "constructor" and the like,
 * with things that no caller expects.
 */
export const table = <T>(rows: Readonly<Record<string, T>>): Readonly<Record<string, T>> =>
  Object.assign(Object.create(null), rows);
