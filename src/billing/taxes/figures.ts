import { readFinancesCache } from '@/core/billing/invoice_caches';
import { list, number, numbers, record, type Row } from '@/core/server/read';

import { aggregateFinances, isVatPending, type FinanceRow, type FinanceTotals } from '../api/finances';
import { METHODS } from '../shared/labels';

/** What the settled invoices of a period add up to. */
export interface Taxes extends FinanceTotals {
  invoices: number;
  /** VAT that is still to be declared. */
  vatPending: number;
  /** What came in by each of `METHODS`, without what customers kept back. */
  netByMethod: readonly number[];
}

export function sumTaxes(rows: readonly FinanceRow[]): Taxes {
  const netByMethod = METHODS.map(() => 0);
  let vatPending = 0;
  for (const row of rows) {
    if (isVatPending(row)) vatPending += row.ht_full * row.vat;
    const method = METHODS.findIndex(({ value }) => value === row.mode);
    if (method >= 0 && row.payments > 0) netByMethod[method]! += row.payments - row.is_ret - row.tva_ret;
  }
  return { ...aggregateFinances(rows), invoices: rows.length, vatPending, netByMethod };
}

export const netReceived = ({ total_paid_amount, total_is_ret, total_tva_ret }: Taxes) =>
  total_paid_amount - total_is_ret - total_tva_ret;

/** What the device has kept of the last whole reading, if that was of the same. `at` is when they were asked for. */
export async function readKeptTaxes(name: string): Promise<{ taxes: Taxes; at: number } | null> {
  const kept = await readFinancesCache();
  return kept?.signature === name ? { taxes: readSums(record(kept.rows[0])), at: kept.ts } : null;
}

const { netByMethod: _, ...NO_SUMS } = sumTaxes([]);

const readSums = (row: Row): Taxes => ({
  ...numbers(row, NO_SUMS),
  netByMethod: METHODS.map((_method, at) => number(list(row.netByMethod)[at])),
});
