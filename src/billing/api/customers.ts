/** The accounts that are billed. */
import { ask } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { fields, flag, integer, isOne, number, optionalNumber, text } from '@/core/server/read';
import { readPages, type PageAsked } from '@/core/state/pages';

import { readInvoices } from './invoices';
import { listed } from './requests';

export type BillingCustomer = ReturnType<typeof readCustomer>;
export const readCustomer = fields({
  id: integer,
  /** 1 for a company, 0 for a person. */
  acctype: (value) => (isOne(value) ? 1 : 0),
  /** The person's name. */
  name: text,
  cmpname: text,
  /** What he owes. Undefined where the server doesn't say, as the two counts below. */
  balance: optionalNumber,
  vehicles: optionalNumber,
  totalinv: optionalNumber,
  /** 0 when he is disabled. */
  active: (value) => (number(value, 1) === 0 ? 0 : 1),
  locked: isOne,
  /** His account ends on the day `expire`. */
  is_expire: isOne,
  expire: text,
  /** How many of his invoices wait for validation, are new, and how many payments wait. */
  tovalid: number,
  isnew: number,
  pending: number,
  /** 0 for none. */
  packageid: number,
  pkgname: text,
  auto_billing: (value) => number(value) !== 0,
  ispartner: (value) => flag(value) || integer(value) > 0,
  currency: text,
  /** A ratio. */
  vat: number,
  vat_reg: text,
  mobile: text,
  email: text,
  country: text,
  last_invoice: text,
  /** Units of the account, where the server was asked for them. */
  online: number,
  disabled: number,
});

export interface CustomerQuery {
  start?: number;
  limit?: number;
  sort?: 'cmpname' | 'balance';
  dir?: 'ASC' | 'DESC';
  query?: string;
  /** 0 persons, 1 companies, 2 both. */
  acctype?: 0 | 1 | 2;
  /** Only those of one partner; -1 for all. */
  partner?: number;
  /** 1 for those with invoices to validate, with new ones, with payments that wait. */
  tovalid?: 0 | 1;
  isnew?: 0 | 1;
  payments?: 0 | 1;
  /** Both when left out. */
  active?: 0 | 1;
  /** 1 asks for the counts of their units too. */
  socket?: 0 | 1;
}

const CUSTOMERS = { plug: 'Customers', package: 'manager' };

const DEFAULTS: Fields = {
  start: 0,
  limit: 50,
  sort: 'cmpname',
  dir: 'ASC',
  query: '',
  acctype: 2,
  partner: -1,
  tovalid: 0,
  isnew: 0,
  payments: 0,
};

/** `total` is undefined where the server doesn't say: that is not the same as nobody. */
export async function listCustomers(query: CustomerQuery) {
  const { rows, total } = listed(await ask({ ...CUSTOMERS, task: 'list', ...DEFAULTS, ...query }));
  return { rows: rows.map(readCustomer), total };
}

const PAGE = 1024;

/** Every one of them. One page that fails fails them all. */
export async function listAllCustomers(
  query: Omit<CustomerQuery, 'start' | 'limit'>,
): Promise<readonly BillingCustomer[]> {
  const ask = ({ start, limit }: Pick<PageAsked, 'start' | 'limit'>) => listCustomers({ ...query, start, limit });
  const { rows, total = 0 } = await ask({ start: 0, limit: PAGE });
  const isFull = rows.length >= PAGE;
  if (!isFull && total <= rows.length) return rows;
  // Some servers don't count them, or give fewer at once.
  if (!isFull || total < PAGE) return readPages(ask, { size: PAGE, keyOf: ({ id }) => id });
  // One after the other they would take long.
  const more = await Promise.all(
    Array.from({ length: Math.ceil(total / PAGE) - 1 }, (_, at) => ask({ start: (at + 1) * PAGE, limit: PAGE })),
  );
  return [rows, ...more.map((page) => page.rows)].flat();
}

/**
 * The server finds a customer only by his name; his documents tell it where nobody else does. One who is called otherwise
 * by now is looked for among all. Undefined when there is no such customer.
 */
export async function findCustomer(id: number, name: string): Promise<BillingCustomer | undefined> {
  const among = async (query: string) => (await listAllCustomers({ query })).find((customer) => customer.id === id);
  const known = name || (await readInvoices(id, { start: 0, limit: 1 })).rows[0]?.customer_name;
  return (known && (await among(known))) || among('');
}

const readPartner = fields({ id: integer, name: text });

export const listPartners = async () => listed(await ask({ ...CUSTOMERS, task: 'partners' })).rows.map(readPartner);

export const customerDisplayName = ({ id, acctype, name, cmpname }: BillingCustomer) =>
  (acctype === 1 ? cmpname || name : name || cmpname) || `#${id}`;
