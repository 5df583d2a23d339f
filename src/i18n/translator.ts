/** English texts and their translations. The order decides which entry answers a text that differs only in case. */
export type TranslationTable = ReadonlyMap<string, string>;

export type Translate = (key: string | null | undefined, fallback?: string) => string;

export const english: Translate = (key) => key || '';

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
  return (key, fallback) => {
    if (!key) return '';
    const exact = table.get(key);
    if (exact) return exact;
    byLowerCase ??= index();
    return byLowerCase.get(key.toLowerCase()) || fallback || key;
  };
}
