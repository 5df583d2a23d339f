import type { TextKey } from './tables/text_key';

/** English texts and their translations. The order decides which entry answers a text that differs only in case. */
export type TranslationTable = ReadonlyMap<string, string>;

/** Shows a text of ours, which must be a known one, or what the server calls something. */
export type Translate = <Text extends string>(
  key: (string extends Text ? Text : TextKey | '') | null | undefined,
  fallback?: string,
) => string;

/**
 * What something is called: `label` is a text of ours, translated where it shows; `name` stands as it is given.
 * The label's form is the last one since the type check explains that one: so it names the text that is no key.
 */
export type Called = { label?: undefined; name: string } | { label: TextKey; name?: undefined };
/** What to show of it: the name, or else the translated label. */
export const titleOf = (t: Translate, { label, name }: { label?: TextKey; name?: string }) => name ?? t(label);

/**
 * An English word with two senses has a key for each: "Apply" is a filter's, "Apply¦for a job" a job's.
 * What stands behind the sign tells translators the sense, and is never shown.
 */
const withoutSense = (key: string) => key.replace(/¦.*/, '');

export const english: Translate = (key) => withoutSense(key || '');

/** A missing text costs one look among the keys of its length, never a walk over the table: screens ask for hundreds. */
export function translator(table: TranslationTable): Translate {
  const byLength: Record<number, Map<string, string>> = {};
  const index = (length: number) => {
    const made = new Map<string, string>();
    for (const [key, text] of table) {
      if (key.length !== length || !text) continue;
      const lower = key.toLowerCase();
      if (!made.has(lower)) made.set(lower, text);
    }
    return made;
  };
  const find = (key: string) => table.get(key) || (byLength[key.length] ??= index(key.length)).get(key.toLowerCase());
  return (key, fallback) => {
    if (!key) return '';
    const plain = withoutSense(key);
    return find(key) || find(plain) || fallback || plain;
  };
}

/** Puts what a text speaks of where its language has it: `fill(t('Delete {0} ?'), name)`. */
export const fill = (text: string, ...values: readonly (string | number)[]) =>
  text.replace(/\{(\d)\}/g, (mark, position) => String(values[position] ?? mark));
