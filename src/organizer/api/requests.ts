/** How the organizer's plug-ins on the server are asked. */
import { ask } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { askOne, readPage, sendForm, type RowPage } from '@/core/server/plug_ins';
import { integer, record, type Row } from '@/core/server/read';
import { accepted, carriedOut, Refused } from '@/core/server/replies';

export type OrgPage<Item = Row> = RowPage<Item>;

const ORG_PKG = 'organizer';

const selector = (plug: string, task: string, params?: Fields): Fields => ({
  plug,
  package: ORG_PKG,
  task,
  start: 0,
  // Pickers take a list whole; one that is scrolled names its own limit.
  limit: 10_000,
  ...params,
});

/** The reply to a read. A refusal fails: it must not pass for an empty list. */
export const orgReadRaw = async (plug: string, task: string, params?: Fields): Promise<unknown> =>
  accepted(await ask(selector(plug, task, params)));

export const orgRead = async (plug: string, task: string, params?: Fields): Promise<OrgPage> =>
  readPage(await ask(selector(plug, task, params)));

/** The first row of the reply, read by `read`; null when the server has none. */
export const orgReadOne = <One>(plug: string, task: string, params: Fields, read: (row: Row) => One) =>
  askOne(selector(plug, task, params), read);

/** Sends a change, whose repetition does no harm. */
export async function orgWrite(plug: string, task: string, fields: Fields = {}): Promise<void> {
  carriedOut(await send(plug, task, fields, false));
}

/** Sends what must not happen twice: a new record, a mark that the next one takes back. */
export const orgWriteOnce = async (plug: string, task: string, fields: Fields = {}): Promise<unknown> =>
  carriedOut(await send(plug, task, fields, true));

/** As `orgWriteOnce`, where nobody looks afterwards what became of it, such as a message: saying nothing, it was done. */
export const orgTell = async (plug: string, task: string, fields: Fields = {}): Promise<unknown> =>
  accepted(await send(plug, task, fields, true));

/** Creates a record and gives its id. Without one it was not created. */
export async function orgCreate(plug: string, task: string, fields: Fields): Promise<number> {
  const id = integer(record(await orgWriteOnce(plug, task, fields)).id);
  if (id <= 0) throw new Refused('');
  return id;
}

const send = (plug: string, task: string, fields: Fields, once: boolean) =>
  sendForm({ plug, package: ORG_PKG }, { task, ...fields }, once);
