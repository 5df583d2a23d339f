import { departures } from './departures';
import { DICT_LOADERS } from './loaders';
import { english, translator, type Translate, type TranslationTable } from './translator';

const loaded = new Map<string, Promise<TranslationTable>>();

/** A language's table, read at its first use and kept. One that cannot be read counts as empty for the whole run. */
export function loadDict(code: string): Promise<TranslationTable> {
  let table = loaded.get(code);
  if (!table) {
    table = read(code).catch(() => new Map<string, string>());
    loaded.set(code, table);
  }
  return table;
}

const known = new Map<string, Translate>([['en', english]]);

/** A language's texts, once they have been loaded. */
export const knownTexts = (code: string) => known.get(code);

export async function loadTexts(code: string): Promise<Translate> {
  const table = known.has(code) ? undefined : await loadDict(code);
  const texts = known.get(code) ?? translator(table ?? new Map());
  known.set(code, texts);
  return texts;
}

async function read(code: string): Promise<TranslationTable> {
  const load = Object.hasOwn(DICT_LOADERS, code) ? DICT_LOADERS[code] : undefined;
  if (!load) return new Map();
  const [keys, texts] = await Promise.all([import('./tables/keys.json'), load()]);
  return pair(keys.default, texts.default as readonly (string | null)[], departures[code]);
}

/** Lays a language's texts beside the shared keys. */
export function pair(
  keys: readonly string[],
  texts: readonly (string | null)[],
  { ahead = [], moved = {}, added = [] }: NonNullable<(typeof departures)[string]> = {},
): TranslationTable {
  const table = new Map<string, string>(ahead);
  const followers = new Map(Object.entries(moved).map(([key, before]) => [before, key]));
  const textOf = new Map<string, string | null | undefined>();
  for (const key of followers.values()) textOf.set(key, texts[keys.indexOf(key)]);
  const put = (key: string, text: string | null | undefined) => {
    // A key is empty where the platform's own list has a text that this application never shows.
    if (key && text && !table.has(key)) table.set(key, text);
  };
  keys.forEach((key, position) => {
    if (!textOf.has(key)) put(key, texts[position]);
    const follower = followers.get(key);
    if (follower !== undefined) put(follower, textOf.get(follower));
  });
  for (const [key, text] of added) table.set(key, text);
  return table;
}
