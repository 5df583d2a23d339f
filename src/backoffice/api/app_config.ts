/** The settings that the server's services read live, and their export as a text. */
import { ask, askOnce } from '@/core/server/ask';
import { api } from '@/core/server/http';
import { askPage, readPage, sendForm, type RowPage } from '@/core/server/plug_ins';
import { fields, isOne, isRecord, number, parseJson, text } from '@/core/server/read';
import { accepted, answered, confirmed, refusal, Refused } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';

export const DEFAULT_CATEGORY = 'general';
export const DEFAULT_TYPE = 'string';

/** Here 0 and false stand for nothing. */
const word = (value: unknown) => text(value || '');

/** And here they are values; an object, written into an export by hand, is one too. */
const valueText = (value: unknown) =>
  typeof value === 'object' && value !== null ? JSON.stringify(value) : text(value);

export type ConfigEntry = ReturnType<typeof readEntry>;
const readEntry = fields({
  /** No two have the same. */
  config_key: word,
  /** A text, whatever its type. */
  config_value: valueText,
  description: word,
  category: (value) => word(value) || DEFAULT_CATEGORY,
  data_type: (value) => word(value) || DEFAULT_TYPE,
  /** Otherwise it is locked: nobody deletes it here. */
  editable: isOne,
  /** Its place in lists. */
  sort_order: number,
});

const PLUG_IN = { plug: 'AppConfig', package: 'appconfig' };

export const CONFIG_PAGES = { size: 1000, keyOf: ({ config_key }: ConfigEntry) => config_key, whole: true };

export const listConfigEntries = ({
  category = '',
  query = '',
  start = 0,
  limit = 500,
}): Promise<RowPage<ConfigEntry>> =>
  askPage({ ...PLUG_IN, task: 'list', category, query, start, limit, sort: 'sort_order', dir: 'ASC' }, readEntry);

/**
 * Null when there is none, which a server may also say by a refusal without a message. Whatever else comes fails: taken
 * for none, it would let a new entry write over a live one.
 */
export async function getConfigEntry(key: string): Promise<ConfigEntry | null> {
  const reply = answered(await ask({ ...PLUG_IN, task: 'get', config_key: key }));
  if (isRecord(reply) && refusal(reply) === '') return null;
  const [row] = readPage(reply).rows;
  return row ? readEntry(row) : null;
}

export async function listConfigCategories(): Promise<string[]> {
  const { rows } = await askPage({ ...PLUG_IN, task: 'categories' }, ({ category }) => text(category));
  return rows.filter(Boolean);
}

/** Creates the entry, or replaces the one that has its key. Without its value a service may stop. */
export async function saveConfigEntry(entry: ConfigEntry, _: Known) {
  confirmed(await sendForm(PLUG_IN, { task: 'save', ...fieldsOf(entry) }));
}

export async function deleteConfigEntry(key: string) {
  confirmed(await ask({ ...PLUG_IN, task: 'delete', config_key: key }));
}

/** Adds the server's own defaults for keys that are missing, and gives their number. */
export async function seedDefaults(): Promise<number> {
  // Sent again, it would find nothing missing any more.
  const reply = accepted(await askOnce({ ...PLUG_IN, task: 'seed' }));
  // The page of a proxy has added nothing.
  if (!isRecord(reply)) throw new Refused('');
  return number(reply.inserted);
}

export const exportConfig = async () => (await askPage({ ...PLUG_IN, task: 'export' }, readEntry)).rows;

/** Stores an entry of an export, over the one that has its key. Asks `wanted` before it sends it a second time. */
export async function importConfigEntry(entry: ConfigEntry, wanted: () => boolean) {
  confirmed((await api.post('', { task: 'import', ...fieldsOf(entry) }, { params: PLUG_IN, wanted })).data);
}

export const serializeConfig = (entries: readonly ConfigEntry[]) => JSON.stringify(entries.map(fieldsOf), null, 2);

/** Null for a text that is no export; entries without a key are left out. */
export function parseConfigExport(source: string): ConfigEntry[] | null {
  const read = parseJson(source);
  return Array.isArray(read) ? read.map(readEntry).filter(({ config_key }) => config_key) : null;
}

/** As an entry stands in an export, and in what is sent. */
const fieldsOf = (entry: ConfigEntry) => ({ ...entry, editable: Number(entry.editable) });
