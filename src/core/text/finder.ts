import { table } from './table';

const BEYOND_ASCII = /[\u0080-\uffff]/;
const ACCENTS = /[\u0300-\u036f]/g;

/** Letters that don't come apart into a plain one and its accent. */
const WHOLE = /[ıłøđœæßς]/g;
const plain = table({ ı: 'i', ł: 'l', ø: 'o', đ: 'd', œ: 'oe', æ: 'ae', ß: 'ss', ς: 'σ' });

/** Phones are slow at taking accents off, and every letter of a search looks through the same rows again. */
const kept = new Map<string, string>();
const MOST_KEPT = 20_000;

/** In small letters and without accents. */
export function fold(text: string): string {
  if (!BEYOND_ASCII.test(text)) return text.toLowerCase();
  let folded = kept.get(text);
  if (folded === undefined) {
    folded = text
      .toLowerCase()
      .normalize('NFD')
      .replace(ACCENTS, '')
      .replace(WHOLE, (letter) => plain[letter] ?? letter);
    if (kept.size >= MOST_KEPT) kept.clear();
    kept.set(text, folded);
  }
  return folded;
}

type Value = string | number | undefined;

/** Tells whether one of a record's values holds what is searched. */
export type Finder = (...values: readonly Value[]) => boolean;

/**
 * For a search in what is already read. Neither case nor accents count, and an empty search finds everything.
 *
 *     const isFound = finder(useDeferredValue(search));
 *     const found = drivers.filter(({ drivername, badgenum }) => isFound(drivername, badgenum));
 */
export const finder = (search: string): Finder => finderOf(search.trim());

/** Blanks count, so that "LT 1 " does not find "LT 12"; blanks alone find everything. */
export const finderAsTyped = (search: string): Finder => finderOf(search.trim() && search);

function finderOf(search: string): Finder {
  const wanted = fold(search);
  return (...values) => !wanted || values.some((value) => value !== undefined && fold(String(value)).includes(wanted));
}
