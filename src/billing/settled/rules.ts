/*
 * Holds the calculations behind the page of settled invoices, apart from any display. Rows are
 * first narrowed by figure, method and search; what is left can be summed by state of VAT and by
 * method, and each row rated by how much of it is paid. The functions change none of the rows they
 * get.
 */
import type { TextKey } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import { TONES } from '@/core/theme/tones';

import { isVatPending, type FinanceRow } from '../api/finances';
import { MONEY } from '../kit';
import type { Highlight } from '../route_params';
import { METHODS } from '../shared/labels';

/** What the page is called and shows when it was opened from one figure. */
export const HIGHLIGHTS: Readonly<Record<Highlight, { title: TextKey; keeps: (row: FinanceRow) => boolean }>> = {
  fiscal: { title: 'Declared invoices', keeps: (row) => row.ht_fisc > 0 },
  vat_received: { title: 'VAT received', keeps: (row) => row.tva_recue > 0 },
  vat_retained: { title: 'VAT retained', keeps: (row) => row.tva_ret > 0 },
  is_received: { title: 'IS received', keeps: (row) => row.is_recue > 0 },
  is_retained: { title: 'IS retained', keeps: (row) => row.is_ret > 0 },
  vat_pending: { title: 'VAT pending', keeps: isVatPending },
};

interface Narrowing {
  highlight?: Highlight;
  /** 0 for all methods. */
  mode: number;
  search: string;
}

export function narrowed(rows: readonly FinanceRow[], { highlight, mode, search }: Narrowing) {
  // Undefined without a highlight, and then this condition lets every row pass.
  const keeps = highlight && HIGHLIGHTS[highlight].keeps;
  // Made once for the search, not again for each row.
  const isFound = finder(search);
  return rows.filter(
    (row) => (!mode || row.mode === mode) && (!keeps || keeps(row)) && isFound(row.number, row.cmpname),
  );
}

/** How much of an invoice, with its VAT, has been paid. What is lacking after rounding counts as paid. */
export function paidPart({ ht_full, vat, payments }: FinanceRow) {
  // `vat` is a fraction: 100,000 at 0.18 makes 118,000.
  const total = ht_full * (1 + vat);
  // A total of 0 or less counts as fully paid, which also avoids dividing by zero.
  const rate = total > 0 ? Math.min(100, Math.round((payments / total) * 100)) : 100;
  return { total, rate, isPartial: rate < 99 };
}

export interface Part {
  label: TextKey;
  color: string;
  value: number;
}

/** What was paid, by what becomes of its VAT and by method. */
export function splitPayments(rows: readonly FinanceRow[]): { byStatus: Part[]; byMethod: Part[] } {
  const fiscal: Part = { label: 'Fiscal', color: MONEY.paid, value: 0 };
  const pending: Part = { label: 'VAT pending', color: MONEY.withheld, value: 0 };
  const personal: Part = { label: 'Private¦private customers', color: TONES.gray, value: 0 };
  // New parts for each call, in the order of `METHODS`; a method without payments stays in the
  // result with 0.
  const byMethod = METHODS.map(({ value: mode, label, color }) => ({ mode, label, color, value: 0 }));
  for (const { vat, ht_fisc, mode, payments } of rows) {
    // VAT is looked at first, so a row without any is private whatever its `ht_fisc`. Each payment
    // goes to exactly one of the three.
    const status = vat <= 0 ? personal : ht_fisc > 0 ? fiscal : pending;
    status.value += payments;
    const method = byMethod.find((part) => part.mode === mode);
    // A payment of an unknown method is left out here, so the methods may add up to less than the
    // states.
    if (method) method.value += payments;
  }
  return { byStatus: [fiscal, pending, personal], byMethod };
}
