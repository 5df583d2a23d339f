/** Where a language's table differs from the order of keys.json. */
interface Departure {
  /** Rows before all others. */
  ahead?: readonly (readonly [key: string, text: string])[];
  /** Keys that stand right after another one than in the shared order. */
  moved?: Readonly<Record<string, string>>;
  /** Rows that only this language has, after all others. */
  added?: readonly (readonly [key: string, text: string])[];
}

/**
 * The order of a table decides which entry answers a text that differs from several keys only in case, so it is kept
 * where a language has an order of its own.
 */
export const departures: Readonly<Record<string, Departure | undefined>> = {
  fr_CA: { moved: { 'Few vehicles': 'February' } },
};
