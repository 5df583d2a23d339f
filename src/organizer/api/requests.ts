/** How the organizer's plug-ins on the server are asked. */
import { api, type Fields } from '@/core/server/http';
import { integer, number, record, rows, type Row } from '@/core/server/read';
import { accepted, Refused } from '@/core/server/replies';

export interface OrgPage<Item = Row> {
  rows: Item[];
  /** How many there are on the server. */
  total: number;
}

const ORG_PKG = 'organizer';

/** The reply to a read. A refusal fails: it must not pass for an empty list. */
export async function orgReadRaw(plug: string, task: string, params: Fields = {}): Promise<unknown> {
  const query = { plug, package: ORG_PKG, task, start: 0, limit: 500, ...params };
  return accepted((await api.get('', { params: query })).data);
}

export async function orgRead(plug: string, task: string, params?: Fields): Promise<OrgPage> {
  const reply = await orgReadRaw(plug, task, params);
  const { totalCount, total } = record(reply);
  const found = rows(reply);
  return { rows: found, total: number(totalCount, undefined) ?? number(total, found.length) };
}

/** The first row of the reply, read by `read`; null when the server has none. */
export async function orgReadOne<One>(plug: string, task: string, params: Fields, read: (row: Row) => One) {
  const [row] = (await orgRead(plug, task, params)).rows;
  return row ? read(row) : null;
}

/** Sends a change, whose repetition does no harm. */
export async function orgWrite(plug: string, task: string, fields: Fields = {}): Promise<void> {
  await send(plug, task, fields, false);
}

/** Sends what must not happen twice: a new record, a message, a mark that the next one takes back. */
export async function orgWriteOnce(plug: string, task: string, fields: Fields = {}): Promise<unknown> {
  return send(plug, task, fields, true);
}

/** Creates a record and gives its id. Without one it was not created. */
export async function orgCreate(plug: string, task: string, fields: Fields): Promise<number> {
  const id = integer(record(await orgWriteOnce(plug, task, fields)).id);
  if (id <= 0) throw new Refused('');
  return id;
}

async function send(plug: string, task: string, fields: Fields, once: boolean) {
  const params = { plug, package: ORG_PKG };
  return accepted((await api.post('', { task, ...fields }, { params, once })).data);
}
