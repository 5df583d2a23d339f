/** English texts and their translations. The order decides which entry answers a text that differs only in case. */
export type TranslationTable = ReadonlyMap<string, string>;

export type Translate = (key: string | null | undefined, fallback?: string) => string;

/**
 * An English word with two senses has a key for each: "Apply" is a filter's, "Apply¦for a job" a job's.
 * What stands behind the sign tells translators the sense, and is never shown.
 */
const SENSE = '¦';

function withoutSense(key: string): string {
  const end = key.indexOf(SENSE);
  return end < 0 ? key : key.slice(0, end);
}

export const english: Translate = (key) => (key ? withoutSense(key) : '');

/** A missing text costs one look into an index, never a walk over the table: screens ask for hundreds at every drawing. */
export function translator(table: TranslationTable): Translate {
  let byLowerCase: Map<string, string> | undefined;
  const index = () => {
    const made = new Map<string, string>();
    for (const [key, text] of table) {
      const lower = key.toLowerCase();
      if (text && !made.has(lower)) made.set(lower, text);
    }
    return made;
  };
  const find = (key: string) => {
    const exact = table.get(key);
    if (exact) return exact;
    byLowerCase ??= index();
    return byLowerCase.get(key.toLowerCase());
  };
  return (key, fallback) => {
    if (!key) return '';
    const found = find(key);
    if (found) return found;
    const plain = withoutSense(key);
    return (plain !== key && find(plain)) || fallback || plain;
  };
}
