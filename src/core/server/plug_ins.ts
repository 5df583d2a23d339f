/** How the server's plug-ins are asked for rows and sent changes. */
import { ask } from './ask';
import { api, type Fields } from './http';
import { number, record, rows, text, type Row } from './read';
import { accepted, answered, Refused } from './replies';

export interface RowPage<Item = Row> {
  rows: Item[];
  /** How many there are on the server, where it says so. */
  total?: number;
}

export interface PlugIn {
  plug: string;
  package: string;
}

/** The rows of a reply. A refusal fails, as do a text and nothing at all: none may pass for an empty list. */
export function readPage(reply: unknown): RowPage {
  const { totalCount, total } = record(accepted(answered(reply)));
  const said = text(reply).trim();
  // JSON that broke off on its way is no message.
  if (typeof reply === 'string' && said) throw new Refused(/^[[{]/.test(said) ? '' : said);
  return { rows: rows(reply), total: number(totalCount, undefined) ?? number(total, undefined) };
}

export async function askPage<Item>(params: Fields, read: (row: Row) => Item): Promise<RowPage<Item>> {
  const page = readPage(await ask(params));
  return { ...page, rows: page.rows.map(read) };
}

/** The first row of the reply; null when the server has none. */
export async function askOne<Item>(params: Fields, read: (row: Row) => Item): Promise<Item | null> {
  const [row] = readPage(await ask(params)).rows;
  return row ? read(row) : null;
}

/**
 * Sends a change as a form and gives the reply, which the caller judges with `carriedOut` or `confirmed`. With `once` the
 * client doesn't repeat it when no answer comes: for new records, money and commands.
 */
export async function sendForm({ plug, package: pack }: PlugIn, fields: Fields, once = false): Promise<unknown> {
  return (await api.post('', fields, { params: { plug, package: pack }, once })).data;
}
