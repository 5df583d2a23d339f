/** The customers' figures. The device keeps the last ones, so that the menu need not wait for the server. */
import { readCustomersCache, writeCustomersCache } from '@/core/billing/invoice_caches';
import { list, numbers, record } from '@/core/server/read';
import { whileCurrent } from '@/core/state/current';

import { listAllCustomers, readCustomer, type BillingCustomer } from '../../api/customers';
import { sumCustomers } from './figures';

const { topDebtors: _, ...NO_SUMS } = sumCustomers([]);

/** `owner` names who may see them: another account's may still lie there while they are being cleared away. */
export async function readKeptFigures(owner: string) {
  const entry = await readCustomersCache();
  if (entry?.signature !== owner) return undefined;
  const kept = record(entry.rows[0]);
  const topDebtors = list(kept.topDebtors).map(readCustomer);
  return { at: entry.ts, figures: { ...numbers(kept, NO_SUMS), topDebtors } };
}

export async function readFigures(owner: string) {
  const isCurrent = whileCurrent();
  const at = Date.now();
  const figures = sumCustomers(await listAllCustomers({ sort: 'balance', dir: 'DESC', acctype: 2, active: 1 }));
  // Of thousands of customers only those that show.
  const kept = { ...figures, topDebtors: figures.topDebtors.map(shortened) };
  if (isCurrent()) void writeCustomersCache([kept], owner, at);
  return figures;
}

function shortened({ id, acctype, name, cmpname, balance, currency }: BillingCustomer) {
  return { id, acctype, name, cmpname, balance, currency };
}
