/** What is sold, what is billed again and again, and what was done to get it paid. All of it can only be read here. */
import { integer, number, text } from '@/core/server/read';

import { billingList } from './requests';

export interface BillingProduct {
  id: number;
  name: string;
  code: string;
  /** Undefined for one without a price. */
  price: number | undefined;
  /** As the lines of an invoice have them. */
  mode: string;
  usage: string;
}

export const listProducts = async (): Promise<BillingProduct[]> =>
  (await billingList('Products', 'list', { start: 0, limit: 500 })).rows.map((row) => ({
    id: integer(row.id),
    name: text(row.name),
    code: text(row.code),
    price: number(row.price, undefined),
    mode: text(row.mode),
    usage: text(row.usage),
  }));

export interface CommercialAction {
  id: number;
  /** Its kind. */
  typename: string;
  action: string;
  date: string;
  /** The days since. */
  elapsdays: number;
  employee: string;
  obs_count: number;
}

export const listQuickActions = async (clientid: number): Promise<CommercialAction[]> =>
  (await billingList('Invoices', 'quickactions', { clientid, limit: 50 })).rows.map((row) => ({
    id: integer(row.id),
    typename: text(row.typename),
    action: text(row.action),
    date: text(row.date),
    elapsdays: number(row.elapsdays),
    employee: text(row.employee),
    obs_count: integer(row.obs_count),
  }));

/** What one of a customer's devices costs him. */
export interface CyclicSetting {
  id: number;
  /** The vehicle's name. */
  tag: string;
  model: string;
  camera: boolean;
  actived: boolean;
  connected: boolean;
  last_connect: string;
  /** When it was installed. */
  dcreated: string;
  /** For each period of so many months; none when that is 0 or less. */
  subscription_price: number;
  bill_period: number;
  article_price: number;
  last_bill: string;
  smsno: string;
  gprsid: string;
}

export const listCyclicSettings = async (customer: number): Promise<CyclicSetting[]> =>
  (await billingList('CyclicSettings', 'list', { customer, period: -1, start: 0, limit: 500 })).rows.map((row) => ({
    id: integer(row.id),
    tag: text(row.tag),
    model: text(row.model),
    camera: row.camera === 1,
    actived: row.actived === 1,
    connected: row.connected === 1,
    last_connect: text(row.last_connect),
    dcreated: text(row.dcreated),
    subscription_price: number(row.subscription_price),
    bill_period: number(row.bill_period),
    article_price: number(row.article_price),
    last_bill: text(row.last_bill),
    smsno: text(row.smsno),
    gprsid: text(row.gprsid),
  }));
