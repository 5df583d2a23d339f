/** Settled invoices, with the taxes that they carry. */
import { fields, integer, number, text } from '@/core/server/read';
import type { PageAsked } from '@/core/state/pages';

import { billingList, billingWrite, done } from './requests';

export type FinanceFilter = 'all' | 'fiscal' | 'private' | 'hidden';
export type FinanceView = 'payments' | 'declarations';

export type FinanceRow = ReturnType<typeof readFinance>;
export const readFinance = fields({
  id: integer,
  number: text,
  date: text,
  cmpname: text,
  /** Before tax. */
  ht_full: number,
  /** The part declared for tax. */
  ht_fisc: number,
  /** A ratio. */
  vat: number,
  /** 1 once its VAT has been declared. */
  dotax: number,
  /** VAT and income tax: received, and kept back by the customer. */
  tva_recue: number,
  tva_ret: number,
  is_recue: number,
  is_ret: number,
  /** What was paid. */
  payments: number,
  /** See `METHODS`. */
  mode: integer,
  pay_date: text,
  pay_bank: text,
});

export interface FinanceChoices {
  date1: string;
  date2: string;
  filter?: FinanceFilter;
  viewtype?: FinanceView;
  /** 1 or 0 for each method in turn. */
  modes?: readonly number[];
}

/** An operator's year has tens of thousands of them, and what is declared for tax is their sum. */
export const FINANCE_PAGES = { size: 5000, whole: true, keyOf: ({ id }: FinanceRow) => id };

export async function listFinances(
  { date1, date2, filter = 'all', viewtype = 'payments', modes }: FinanceChoices,
  { start, limit }: Pick<PageAsked, 'start' | 'limit'>,
) {
  const params = { date1, date2, filter, viewtype, query: '', start, limit, modes: modes?.join(',') };
  const page = await billingList('Finances', 'list', params);
  return { ...page, rows: page.rows.map(readFinance) };
}

/** Marks an invoice's VAT as declared. */
export const setInvoiceDotax = (number: string) =>
  billingWrite({ plug: 'Finances', task: 'update', list: `${number},1` }, ['invoice', 'customer'], done);

/** Its VAT has still to be declared. */
export const isVatPending = ({ vat, dotax }: FinanceRow) => vat > 0 && dotax === 0;

export type FinanceTotals = ReturnType<typeof aggregateFinances>;

export function aggregateFinances(rows: readonly FinanceRow[]) {
  const sum = (part: (row: FinanceRow) => number) => rows.reduce((total, row) => total + part(row), 0);
  return {
    total_ht_full: sum((row) => row.ht_full),
    total_ht_fisc: sum((row) => row.ht_fisc),
    total_tva_recue: sum((row) => row.tva_recue),
    total_tva_ret: sum((row) => row.tva_ret),
    total_is_recue: sum((row) => row.is_recue),
    total_is_ret: sum((row) => row.is_ret),
    total_paid_amount: sum((row) => row.payments),
  };
}
