/** Rows of the server's lists. All others in the state come from what the phone has done. */
const listed = new WeakSet<object>();

/**
 * A list of the server's, `asked` for when the phone held that one: what the phone has done since holds over it, since
 * the answer may be older. `now` is what it holds when the answer has come.
 */
export function withNews<T extends object>(
  rows: readonly T[],
  asked: readonly T[],
  now: readonly T[],
  keyOf: (row: T) => string,
): readonly T[] {
  const known = new Set(rows.map(keyOf));
  const news = new Map(now.filter((row) => !asked.includes(row) && !listed.has(row)).map((row) => [keyOf(row), row]));
  for (const row of rows) listed.add(row);
  const missing = [...news.values()].filter((row) => !known.has(keyOf(row)));
  return [...missing, ...rows.map((row) => news.get(keyOf(row)) ?? row)];
}
