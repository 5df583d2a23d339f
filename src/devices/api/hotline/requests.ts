/** How the hotline's plug-ins are asked: reads and writes alike are GETs, as the server offers no other way. */
import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { readPage } from '@/core/server/plug_ins';
import { fields, number, record, rows, text, type Row } from '@/core/server/read';
import { confirmed } from '@/core/server/replies';

/** The reply of a read; a refused one fails, as does a text. Whatever else is no record has nothing in it. */
export async function readHotline(plug: string, task: string | undefined, params: Fields = {}): Promise<Row> {
  const reply = await ask({ plug, package: 'hotline', task, ...params });
  readPage(reply);
  return record(reply);
}

interface WriteOptions {
  /** Does no harm when it arrives twice, as the change of a record does. */
  repeatable?: boolean;
}

/** A write must say that it was carried out; otherwise it fails with the server's message. */
export async function writeHotline(plug: string, task: string, params: Fields, { repeatable }: WriteOptions = {}) {
  confirmed(await (repeatable ? ask : askOnce)({ plug, package: 'hotline', task, ...params }));
}

/** The number of all rows that there are, of which a page holds some. */
export function totalOf<Missing>(reply: Row, otherwise: Missing) {
  return number(reply.totalCount ?? reply.total, otherwise);
}

/** A text, "" for the several ways in which servers write none, nobody or never. */
export const unlessNone = (value: unknown) => (/^(0|false|0000-.*)$/.test(text(value)) ? '' : text(value));

export type CustomerOption = ReturnType<typeof readCustomer>;
const readCustomer = fields({ id: number, name: text });

export const fetchCustomers = async (plug: string, query = '') =>
  rows(await readHotline(plug, 'customers', { query })).map(readCustomer);
