/** The figures of the last reading, which the device keeps so that the menu need not wait for the server. */
import { readCustomersCache, writeCustomersCache } from '@/core/billing/invoice_caches';
import { list, numbers, record } from '@/core/server/read';

import { readCustomer, type BillingCustomer } from '../../api/customers';
import { sumCustomers, type CustomerFigures } from './figures';

const { topDebtors: _, ...NO_SUMS } = sumCustomers([]);

/** `owner` names who may see them: another account's may still lie there while they are being cleared away. */
export async function readKeptFigures(owner: string) {
  const entry = await readCustomersCache();
  if (entry?.signature !== owner) return undefined;
  const kept = record(entry.rows[0]);
  const topDebtors = list(kept.topDebtors).map((row) => readCustomer(record(row)));
  return { at: entry.ts, figures: { ...numbers(kept, NO_SUMS), topDebtors } };
}

/** Of thousands of customers only those that show. `at` is when they were asked for. */
export const keepFigures = ({ topDebtors, ...sums }: CustomerFigures, owner: string, at: number) =>
  writeCustomersCache([{ ...sums, topDebtors: topDebtors.map(shortened) }], owner, at);

function shortened({ id, acctype, name, cmpname, balance, currency }: BillingCustomer) {
  return { id, acctype, name, cmpname, balance, currency };
}
