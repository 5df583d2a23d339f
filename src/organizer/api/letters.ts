import { fields, integer, text } from '@/core/server/read';

import { orgRead, orgReadOne, orgWrite, orgWriteOnce } from './requests';

export type OrganizerCourier = ReturnType<typeof readCourier>;
const readCourier = fields({
  id: integer,
  title: text,
  recipient: text,
  address: text,
  tel: text,
  /** What the letter is about. */
  object: text,
  content: text,
  /** As the server writes it. */
  date: text,
});

export type CourierFields = Omit<OrganizerCourier, 'id' | 'date'>;

const PLUG = 'DocumentEditor';

/** The newest first. */
export async function listCouriers(asked: { query: string; start: number; limit: number }) {
  const page = await orgRead(PLUG, 'list', { ...asked, sort: 'date', dir: 'DESC' });
  return { ...page, rows: page.rows.map(readCourier) };
}

export const getCourier = (id: number) => orgReadOne(PLUG, 'get', { id }, readCourier);

export const createCourier = (courier: CourierFields) => orgWriteOnce(PLUG, 'new', { ...courier });

export const updateCourier = (id: number, courier: CourierFields) => orgWrite(PLUG, 'update', { id, ...courier });

export const deleteCourier = (id: number) => orgWrite(PLUG, 'delete', { id });
