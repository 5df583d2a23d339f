/** What is sold, what is billed again and again, and what was done to get it paid. All of it can only be read here. */
import { fields, integer, number, optionalNumber, text } from '@/core/server/read';
import type { PageAsked } from '@/core/state/pages';

import { billingList } from './requests';

export type BillingProduct = ReturnType<typeof readProduct>;
const readProduct = fields({
  id: integer,
  name: text,
  code: text,
  /** Undefined for one without a price. */
  price: optionalNumber,
  /** As the lines of an invoice have them. */
  mode: text,
  usage: text,
});

export const listProducts = async (): Promise<BillingProduct[]> =>
  (await billingList('Products', 'list', { start: 0, limit: 500 })).rows.map(readProduct);

export type CommercialAction = ReturnType<typeof readAction>;
const readAction = fields({
  id: integer,
  /** Its kind. */
  typename: text,
  action: text,
  date: text,
  /** The days since. */
  elapsdays: number,
  employee: text,
  obs_count: integer,
});

/** Of a longer list only the newest are read. */
export const MOST_ACTIONS = 50;

export const listQuickActions = async (clientid: number): Promise<CommercialAction[]> =>
  (await billingList('Invoices', 'quickactions', { clientid, limit: MOST_ACTIONS })).rows.map(readAction);

/** The text "1" stands for something else here. */
const isExactlyOne = (value: unknown) => value === 1;

/** What one of a customer's devices costs him. */
export type CyclicSetting = ReturnType<typeof readCyclicSetting>;
const readCyclicSetting = fields({
  id: integer,
  /** The vehicle's name. */
  tag: text,
  model: text,
  camera: isExactlyOne,
  actived: isExactlyOne,
  connected: isExactlyOne,
  last_connect: text,
  /** When it was installed. */
  dcreated: text,
  /** For each period of so many months; none when that is 0 or less. */
  subscription_price: number,
  bill_period: number,
  article_price: number,
  last_bill: text,
  smsno: text,
  gprsid: text,
});

export async function listCyclicSettings(customer: number, { start, limit }: PageAsked) {
  const page = await billingList('CyclicSettings', 'list', { customer, period: -1, start, limit });
  return { ...page, rows: page.rows.map(readCyclicSetting) };
}
