import { integer, text, type Row } from '@/core/server/read';

import { orgRead, orgReadOne, orgWrite, orgWriteOnce } from './requests';

export interface CourierFields {
  title: string;
  recipient: string;
  address: string;
  tel: string;
  /** What the letter is about. */
  object: string;
  content: string;
}

export interface OrganizerCourier extends CourierFields {
  id: number;
  /** As the server writes it. */
  date: string;
}

const PLUG = 'DocumentEditor';

const readCourier = (row: Row): OrganizerCourier => ({
  id: integer(row.id),
  title: text(row.title),
  recipient: text(row.recipient),
  address: text(row.address),
  tel: text(row.tel),
  object: text(row.object),
  content: text(row.content),
  date: text(row.date),
});

/** The newest first. */
export async function listCouriers(asked: { query: string; start: number; limit: number }) {
  const page = await orgRead(PLUG, 'list', { ...asked, sort: 'date', dir: 'DESC' });
  return { ...page, rows: page.rows.map(readCourier) };
}

export const getCourier = (id: number) => orgReadOne(PLUG, 'get', { id }, readCourier);

export const createCourier = (courier: CourierFields) => orgWriteOnce(PLUG, 'new', { ...courier });

export const updateCourier = (id: number, courier: CourierFields) => orgWrite(PLUG, 'update', { id, ...courier });

export const deleteCourier = (id: number) => orgWrite(PLUG, 'delete', { id });
