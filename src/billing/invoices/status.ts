import type { TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';

import type { InvoiceHeader } from '../api/invoices';
import { MONEY } from '../kit';
import { INVOICE, PROPOSITION } from '../shared/labels';
import { toCents } from '../shared/money';

type Amounts = Pick<InvoiceHeader, 'due' | 'payments'>;
type State = Pick<InvoiceHeader, 'type' | 'valid' | 'paid'> & Amounts;

/** By which the list is narrowed; texts for `t`. */
export const STATUSES = [
  { value: undefined, label: 'All' },
  { value: 'proposition', label: 'Propositions', color: MONEY.proposition },
  { value: 'pending', label: 'To validate', color: MONEY.toValidate },
  { value: 'unpaid', label: 'Unpaid', color: MONEY.owed },
  { value: 'partial', label: 'Partial', color: MONEY.partial },
  { value: 'paid', label: 'Paid', color: MONEY.paid },
] as const;

export type StatusKey = NonNullable<(typeof STATUSES)[number]['value']>;

/** How far a document has come. Delivery notes and the like are listed with the propositions. */
export function invoiceStatus({ type, valid, paid, payments = 0 }: State): {
  key: StatusKey;
  label: TextKey;
  color: string;
} {
  if (type !== INVOICE) {
    return { key: 'proposition', label: type === PROPOSITION ? 'Proposition' : 'Document', color: TONES.gray };
  }
  if (valid === 0) return { key: 'pending', label: 'To validate', color: MONEY.toValidate };
  if (paid) return { key: 'paid', label: 'Paid', color: MONEY.paid };
  if (payments > 0) return { key: 'partial', label: 'Partial', color: MONEY.partial };
  return { key: 'unpaid', label: 'Unpaid', color: MONEY.owed };
}

/** What is still to be paid. Sums of cents leave crumbs. */
export const remainderOf = ({ due = 0, payments = 0 }: Amounts) => Math.max(0, toCents(due - payments));

/** How much of a document that is not settled was paid, in percent; undefined where nothing was. */
export function paidShare({ paid, due = 0, payments = 0 }: State) {
  return !paid && payments > 0 && due > 0 ? Math.round((payments * 100) / due) : undefined;
}

/** What the customer owes and has paid: validated invoices alone count. */
export function summarise(documents: readonly State[]) {
  const sum = { due: 0, paid: 0, balance: 0 };
  for (const document of documents) {
    if (document.type !== INVOICE || document.valid === 0) continue;
    sum.due += document.due ?? 0;
    sum.paid += document.payments ?? 0;
    sum.balance += remainderOf(document);
  }
  const rate = sum.due > 0 ? Math.min(100, Math.round((sum.paid / sum.due) * 100)) : undefined;
  return { ...sum, rate };
}
