import { ask, askOnce } from '@/core/server/ask';
import { isRecord, list, parseJson, record, rows, text, type Row } from '@/core/server/read';
import { accepted, confirmed } from '@/core/server/replies';

/** In the order in which the server is given them. */
const FIELDS = [
  'id',
  'engine',
  'mode',
  'zoom',
  'lang',
  'wall',
  'wintype',
  'menu',
  'tzone',
  'precision',
  'stperiod',
  'alarmlist',
] as const;

/**
 * The account's display settings on the server. What the screen does not show is carried: read with the row and sent
 * back unchanged.
 */
export type DisplaySettingsRow = Partial<Record<(typeof FIELDS)[number], string>>;

type Cells = Partial<Record<(typeof FIELDS)[number], number>>;

const LONG_ROW = 13;
const LONG_CELLS: Cells = {
  id: 0,
  precision: 1,
  mode: 2,
  zoom: 3,
  tzone: 5,
  engine: 6,
  lang: 7,
  wall: 8,
  stperiod: 9,
  wintype: 10,
  menu: 11,
  alarmlist: 12,
};
const SHORT_CELLS: Cells = { id: 0, mode: 1, zoom: 2, engine: 4, lang: 5, wall: 6, wintype: 7, menu: 8, alarmlist: 9 };

export async function getDisplaySettings(): Promise<DisplaySettingsRow> {
  const reply = accepted(await ask({ frm: 'DisplaySettings', task: 'get' }));
  const [cells] = list(reply);
  if (Array.isArray(cells)) return readCells(cells);
  const named = record(rows(reply)[0] ?? reply);
  return fill((field) => named[field]);
}

function readCells(cells: readonly unknown[]) {
  const layout = cells.length >= LONG_ROW ? LONG_CELLS : SHORT_CELLS;
  return fill((field) => cells[layout[field] ?? -1]);
}

function fill(valueOf: (field: (typeof FIELDS)[number]) => unknown): DisplaySettingsRow {
  return Object.fromEntries(FIELDS.map((field) => [field, text(valueOf(field), undefined)]));
}

/** Fields without a value are left as the server has them. */
export function saveDisplaySettings(form: DisplaySettingsRow): Promise<unknown> {
  const named = FIELDS.map((field) => [field, form[field] || undefined]);
  return ask({ frm: 'DisplaySettings', task: 'update', ...Object.fromEntries(named) }).then(confirmed);
}

export interface ServerLanguage {
  code: string;
  name: string;
}

export async function getLanguages(): Promise<ServerLanguage[]> {
  const reply = accepted(await ask({ sys: 'GetLanguages' }));
  // Some servers write the list as a script would.
  const languages = typeof reply === 'string' ? parseJson(reply.replaceAll("'", '"')) : reply;
  return rows(languages).map(readLanguage);
}

const readLanguage = (entry: Row): ServerLanguage =>
  isRecord(entry) ? { code: text(entry.code), name: text(entry.name) } : { code: text(entry[0]), name: text(entry[1]) };

/** Never sent twice by itself: after a change that went through, the old password would be refused. */
export function changePassword(old: string, wanted: string, confirmation: string): Promise<unknown> {
  const passwords = { xopassw: old, xpassw: wanted, xpassw2: confirmation };
  return askOnce({ frm: 'Password', task: 'store', select: 'password', ...passwords }).then(confirmed);
}
