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

/** The smallest one that its currency has. */
const coinOf = ({ printed: { unit = '' } }: BillingDocument) => (/^$|CFA|XAF|XOF/.test(unit) ? 1 : 0.01);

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

export const lastPaymentOf = ({ settled }: BillingDocument) => settled.at(-1)?.payment;

/** Less than two coins are left over by rounding. */
export const isPaid = (document: BillingDocument) =>
  document.settled.length > 0 && round(dueOf(document) - paidOf(document)) < 2 * coinOf(document);

export const numbersOf = ({ invoices }: Pick<Payment, 'invoices'>) =>
  invoices.split(/[\s,;]+/).flatMap((part) => (/^\d{4,}$/.test(part) ? [Number(part)] : []));

/** Settles the invoices, given oldest first, as far as the payment reaches. What is left of it stays as credit. */
export function settle(payment: Payment, invoices: readonly BillingDocument[]) {
  let left = payment.amount;
  for (const invoice of invoices) {
    const open = round(dueOf(invoice) - paidOf(invoice));
    if (open <= 0 || left <= 0) continue;
    const settlement = settlementOf(payment, invoice, open, left);
    invoice.settled = [...invoice.settled, settlement];
    left = round(left - settlement.amount + settlement.heldVat + settlement.heldIs);
  }
}

function settlementOf(payment: Payment, invoice: BillingDocument, open: number, left: number): Settlement {
  const { vat } = invoice;
  const coin = coinOf(invoice);
  const { holdIs, holdVat } = payment;
  const vatShare = holdVat ? vat / (1 + vat) : 0;
  const isShare = holdIs ? IS_RATE / (1 + vat) : 0;
  /** What of it reaches the bank. */
  const share = 1 - vatShare - isShare;
  const needed = open * share;
  // Taxes that are kept back leave a broken amount, which nobody pays: a coin beside it settles the invoice as well.
  const exact = share < 1 && Math.abs(left - needed) < coin && left <= open;
  const full = exact || left >= needed;
  const amount = full ? open : share < 1 ? round(whole(left / share / coin) * coin) : left;
  const held = round(amount - (full && !exact ? needed : left));
  const heldVat = holdIs ? round(amount * vatShare) : held;
  return { payment, amount, heldVat, heldIs: round(held - heldVat) };
}

type Entries = Pick<Books, 'documents' | 'payments'>;

export interface Statement {
  balance: number;
  /** Invoices that wait for validation. */
  toValidate: number;
  documents: number;
  last: number;
  pending: number;
}

/** What stands in the books of each customer. */
export function statementsOf({ documents, payments }: Entries): (client: Client) => Statement {
  const all = new Map<Client, Statement>();
  const statementOf = (client: Client) => {
    let statement = all.get(client);
    if (!statement) {
      statement = { balance: client.opening, toValidate: 0, documents: 0, last: 0, pending: 0 };
      all.set(client, statement);
    }
    return statement;
  };
  for (const document of documents) {
    const statement = statementOf(document.client);
    statement.documents++;
    statement.last = document.at;
    if (document.type !== INVOICE) continue;
    if (!document.valid) statement.toValidate++;
    else {
      statement.balance += dueOf(document);
      for (const { heldIs, heldVat } of document.settled) statement.balance -= heldIs + heldVat;
    }
  }
  for (const { amount, client, status } of payments) {
    if (status === APPLIED) statementOf(client).balance -= amount;
    else if (status === PENDING) statementOf(client).pending++;
  }
  for (const statement of all.values()) statement.balance = round(statement.balance);
  return statementOf;
}

export function balanceOf({ documents, payments }: Entries, client: Client): number {
  const own = (one: { client: Client }) => one.client === client;
  return statementsOf({ documents: documents.filter(own), payments: payments.filter(own) })(client).balance;
}
