import { ask } from '@/core/server/ask';
import { fields, integer, number, rows, text } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';
import type { GlyphName } from '@/core/theme/icon';

import { fetchCustomers, readHotline, totalOf, unlessNone } from './requests';

export interface TicketFilter {
  /** -1 for all. */
  customer?: number;
  codeId?: number;
  query?: string;
  start?: number;
  limit?: number;
}

/** Texts for `t`. */
export const TICKET_TYPES = ['Unknown', 'Vehicle', 'Driver', 'Trailer', 'Account'] as const;

export const TICKET_TYPE_GLYPHS: readonly GlyphName[] = [
  'mhelp',
  'road-truck',
  'driver',
  'trailer',
  'accountsacquireraffiliateagreementallienceaud',
];

/** An incident that the server has noticed on a customer's fleet. */
export type HotlineTicket = ReturnType<typeof readTicket>;
const readTicket = fields({
  id: number,
  /** Index in `TICKET_TYPES`. */
  type: (value) => Math.min(TICKET_TYPES.length - 1, Math.max(0, integer(value))),
  /** Name of the vehicle, driver, trailer or account that it is about. */
  i_n: text,
  cmpname: text,
  code: text,
  /** The old value of what has changed, and the new one. */
  o_v: text,
  n_v: text,
  dat: text,
  /** When it was solved; "" while it is open. */
  solv: unlessNone,
  /** Who handles it. */
  wid: unlessNone,
  reason: text,
  inf: text,
});

const readTicketCode = fields({ id: number, code: text, descript: text });

export async function listTickets(filter: TicketFilter = {}) {
  const reply = await readHotline('TicketViewer', 'list', {
    customer: filter.customer ?? -1,
    code_id: filter.codeId ?? -1,
    query: filter.query ?? '',
    start: filter.start || 0,
    limit: filter.limit || 100,
    sort: 'dat',
    dir: 'DESC',
  });
  return { rows: rows(reply).map(readTicket), total: totalOf(reply, 0) };
}

/** Whether a ticket is still there, by the filter that found it. */
export async function isTicketLeft({ id, dat }: HotlineTicket, filter: TicketFilter): Promise<boolean> {
  const limit = 200;
  for (let start = 0, end = 1; start < end; start += limit) {
    const { rows: newest, total } = await listTickets({ ...filter, start, limit });
    if (newest.some((ticket) => ticket.id === id)) return true;
    end = newest.every((ticket) => ticket.dat >= dat) ? total : 0;
  }
  return false;
}

export const listTicketCustomers = () => fetchCustomers('TicketViewer');

export const listTicketCodes = async () => rows(await readHotline('TicketViewer', 'codes')).map(readTicketCode);

export async function deleteTicket(id: number) {
  carriedOut(await ask({ plug: 'TicketViewer', package: 'hotline', task: 'delete', id }));
}
