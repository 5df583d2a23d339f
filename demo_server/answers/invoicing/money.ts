import type { Client } from '../../world/clients';
import {
  APPLIED,
  INVOICE,
  PENDING,
  type BillingDocument,
  type Books,
  type Line,
  type Payment,
  type Settlement,
} from './records';

/** Of the amount before tax, kept by the customer for the State. */
export const IS_RATE = 0.022;

/** Below this an invoice counts as paid: nobody pays the centimes. */
const NOTHING = 2;

const { round: whole } = Math;

export const round = (value: number) => whole(value * 100) / 100;

export const lineTotal = ({ mode, price, qty, vehicles }: Line) =>
  qty * price * ((mode === 'M' || mode === 'V') && vehicles > 0 ? vehicles : 1);

export function beforeTax({ discount, discountKind, lines }: BillingDocument): number {
  let sum = 0;
  for (const line of lines) sum += lineTotal(line);
  return Math.max(0, sum - (discountKind === 1 ? discount : sum * discount));
}

export const dueOf = (document: BillingDocument) => round(beforeTax(document) * (1 + document.vat));

export function paidOf({ settled }: BillingDocument): number {
  let sum = 0;
  for (const { amount } of settled) sum += amount;
  return round(sum);
}

export const isPaid = (document: BillingDocument) =>
  document.settled.length > 0 && dueOf(document) - paidOf(document) < NOTHING;

export const numbersOf = ({ invoices }: Pick<Payment, 'invoices'>) =>
  invoices.split(/[\s,;]+/).flatMap((part) => (/^\d{4,}$/.test(part) ? [Number(part)] : []));

/** Settles the invoices, given oldest first, as far as the payment reaches. What is left of it stays as credit. */
export function settle(payment: Payment, invoices: readonly BillingDocument[]) {
  let left = payment.amount;
  for (const invoice of invoices) {
    const open = round(dueOf(invoice) - paidOf(invoice));
    if (open <= 0 || left <= 0) continue;
    const settlement = settlementOf(payment, invoice.vat, open, left);
    invoice.settled = [...invoice.settled, settlement];
    left = round(left - settlement.amount + settlement.heldVat + settlement.heldIs);
  }
}

function settlementOf(payment: Payment, vat: number, open: number, left: number): Settlement {
  const { holdIs, holdVat } = payment;
  const vatShare = holdVat ? vat / (1 + vat) : 0;
  const isShare = holdIs ? IS_RATE / (1 + vat) : 0;
  /** What of it reaches the bank. */
  const share = 1 - vatShare - isShare;
  const needed = open * share;
  // Taxes that are kept back leave a broken amount, which nobody pays: a franc beside it settles the invoice as well.
  const exact = share < 1 && Math.abs(left - needed) < 1 && left <= open;
  const full = exact || left >= needed;
  const amount = full ? open : share < 1 ? whole(left / share) : left;
  const held = round(amount - (full && !exact ? needed : left));
  const heldVat = holdIs ? round(amount * vatShare) : held;
  return { payment, amount, heldVat, heldIs: round(held - heldVat) };
}

export interface Statement {
  balance: number;
  /** Invoices that wait for validation. */
  toValidate: number;
  documents: number;
  last: number;
  pending: number;
}

/** What stands in the books of each customer, by the customer's id. */
export function statementsOf(
  documents: readonly BillingDocument[],
  payments: readonly Payment[],
): Map<number, Statement> {
  const all = new Map<number, Statement>();
  const of = (id: number, opening: number) => {
    let statement = all.get(id);
    if (!statement) all.set(id, (statement = { balance: opening, toValidate: 0, documents: 0, last: 0, pending: 0 }));
    return statement;
  };
  for (const document of documents) {
    const statement = of(document.client.id, document.client.opening);
    statement.documents++;
    statement.last = document.at;
    if (document.type !== INVOICE) continue;
    if (!document.valid) statement.toValidate++;
    else {
      statement.balance += dueOf(document);
      for (const { heldIs, heldVat } of document.settled) statement.balance -= heldIs + heldVat;
    }
  }
  for (const payment of payments) {
    const statement = of(payment.client.id, payment.client.opening);
    if (payment.status === APPLIED) statement.balance -= payment.amount;
    else if (payment.status === PENDING) statement.pending++;
  }
  return all;
}

export function balanceOf({ documents, payments }: Pick<Books, 'documents' | 'payments'>, client: Client): number {
  const own = (one: { client: Client }) => one.client === client;
  const statement = statementsOf(documents.filter(own), payments.filter(own)).get(client.id);
  return round(statement?.balance ?? client.opening);
}
