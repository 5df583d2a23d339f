import { RTL_LANGS } from './languages';
import { DICT_LOADERS } from './loaders';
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
  const [keys, texts, { pair, tableOrders }] = await Promise.all([
    import('./tables/keys.json'),
    load(),
    import('./orders'),
  ]);
  return pair(keys.default, texts.default as (string | null)[], tableOrders[code]);
}
