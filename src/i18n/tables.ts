import { RTL_LANGS } from './languages';
import { DICT_LOADERS } from './loaders';
import type { TableOrder } from './orders';
import { english, translator, type Translate, type TranslationTable } from './translator';
import { readInOrder } from './typeset';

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
  const ready = known.get(code);
  if (ready) return ready;
  const [table] = await Promise.all([loadDict(code), RTL_LANGS.includes(code) && loadReadingOrder()]);
  const texts = known.get(code) ?? translator(table);
  known.set(code, texts);
  return texts;
}

/** Without it the texts are still read, only less well. */
const loadReadingOrder = () =>
  import('./reading_order').then(({ inReadingOrder }) => readInOrder(inReadingOrder)).catch(() => {});

async function read(code: string): Promise<TranslationTable> {
  const load = Object.hasOwn(DICT_LOADERS, code) ? DICT_LOADERS[code] : undefined;
  if (!load) return new Map();
  const [keys, texts, { tableOrders }] = await Promise.all([import('./tables/keys.json'), load(), import('./orders')]);
  return pair(keys.default, texts.default as Texts, tableOrders[code]);
}

type Texts = readonly (string | null)[];

/** Lays a language's texts beside the keys; a key without a text is left out. */
export function pair(keys: readonly string[], texts: Texts, order: TableOrder = []): TranslationTable {
  const table = new Map<string, string>();
  const put = (number: number) => {
    const key = keys[number - 1];
    const text = texts[number - 1];
    if (key && text) table.set(key, text);
  };
  for (const row of order) {
    if (typeof row === 'number') put(row);
    else if (typeof row[0] === 'number') for (let number = row[0]; number <= Number(row[1]); number++) put(number);
    else {
      const text = typeof row[1] === 'number' ? texts[row[1] - 1] : row[1];
      if (text) table.set(row[0], text);
    }
  }
  // A key that stands already keeps its place and takes the language's text.
  for (let number = 1; number <= keys.length; number++) put(number);
  return table;
}
