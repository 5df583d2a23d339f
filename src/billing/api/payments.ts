import { ask } from '@/core/server/ask';
import { integer, number, record, rows, text, type Row } from '@/core/server/read';
import { confirmed, Refused } from '@/core/server/replies';

import { billingList, billingWrite, done, PACKAGE, tellScreens } from './requests';

export interface PaymentRecord {
  id: number;
  userid: number;
  /** The customer's name, in lists of several customers. */
  customer: string;
  date: string;
  amount: number | undefined;
  /** See `METHODS`. */
  method: number;
  /** The numbers of the invoices that it settles, as text; see `invoiceNumbers`. */
  invoices: string;
  /** 0 for none. */
  bankid: number;
  descript: string;
  /** See `PAYMENT_STATUSES`; undefined where the server doesn't say. */
  status: number | undefined;
  /** The rate that it carries. */
  vat: number;
  /** The customer keeps the tax back and pays it to the state himself. */
  hold_vat: boolean;
  hold_is: boolean;
}

export interface UnpaidInvoice {
  number: string;
  descript: string;
  /** What is still due of the total. */
  remaining: number;
  total: number;
}

const isHeld = (value: unknown) => Boolean(value) && value !== '0';

const readPayment = (row: Row): PaymentRecord => ({
  id: integer(row.id),
  userid: integer(row.userid),
  customer: text(row.customer),
  date: text(row.date),
  amount: number(row.amount, undefined),
  method: integer(row.method),
  invoices: text(row.invoices),
  bankid: integer(row.bankid),
  descript: text(row.descript),
  status: number(row.status, undefined),
  vat: number(row.vat),
  hold_vat: isHeld(row.hold_vat),
  hold_is: isHeld(row.hold_is),
});

interface PaymentQuery {
  /** All states when left out. */
  status?: number;
  /** All customers when left out. */
  customerId?: number;
  query?: string;
}

export async function listPayments({ status, customerId, query }: PaymentQuery): Promise<PaymentRecord[]> {
  const params = { start: 0, limit: 500, status, userid: customerId || undefined, query: query || undefined };
  return (await billingList('Payments', 'list', params)).rows.map(readPayment);
}

/**
 * Reads a payment again, right before something is done with it; undefined when it is gone. Fails where a colleague has
 * moved it on: nothing that is offered for its old state holds any more.
 */
export async function findPayment({ id, userid, status }: PaymentRecord): Promise<PaymentRecord | undefined> {
  const among = async (query: PaymentQuery) => (await listPayments(query)).find((one) => one.id === id);
  const found = (await among({ customerId: userid, status })) ?? (await among({ customerId: userid }));
  if (found?.status === status) return found;
  tellScreens('payment');
  if (found) throw new Refused('This has been changed meanwhile');
}

/** Empty where the server says that there is nothing to settle. */
export async function listUnpaidInvoices(userid: number): Promise<UnpaidInvoice[]> {
  const reply = await ask({ plug: 'Payments', package: PACKAGE, task: 'unpaid_invoices', userid });
  const found = record(reply).success === false ? [] : rows(reply);
  return found.map((row) => ({
    number: text(row.number),
    descript: text(row.descript),
    remaining: number(row.remaining),
    total: number(row.total),
  }));
}

/** Pieces of the text that are no number of an invoice are remarks. */
export const invoiceNumbers = (invoices: string) => [
  ...new Set(invoices.split(/[\s,;]+/).filter((piece) => /^\d{4,}$/.test(piece))),
];

export interface NewPayment {
  userid: number;
  date: string;
  amount: number;
  method: number;
  invoices: string;
  bankid: number;
  descript: string;
  /** 1 payment, 2 deposit, 3 advance. */
  payment_type: number;
  hold_vat: boolean;
  hold_is: boolean;
}

/** A flag that is off is not sent. */
const sent = (isSet: boolean) => (isSet ? 'on' : undefined);

/** Gives its id; undefined when the server keeps that to itself. `shared/record_payment.ts` makes sure of a lost answer. */
export const createPayment = ({ hold_vat, hold_is, ...fields }: NewPayment): Promise<number | undefined> =>
  billingWrite(
    { plug: 'Payments', task: 'new', ...fields, hold_vat: sent(hold_vat), hold_is: sent(hold_is) },
    ['payment'],
    (reply) => number(record(confirmed(reply)).msg, undefined) || undefined,
  );

type ChangedPayment = Omit<NewPayment, 'userid' | 'payment_type'> & { id: number; vat: number };

export const updatePayment = ({ hold_vat, hold_is, ...fields }: ChangedPayment) =>
  billingWrite(
    { plug: 'Payments', task: 'update', ...fields, hold_vat: sent(hold_vat), hold_is: sent(hold_is) },
    ['payment'],
    done,
  );

const onPayment = (task: string, id: number) => ({ plug: 'Payments', task, id });

/** Settles the invoices that it names. */
export const applyPayment = (id: number) =>
  billingWrite(onPayment('apply', id), ['payment', 'invoice', 'customer'], done);

export const deletePayment = (id: number) => billingWrite(onPayment('delete', id), ['payment', 'customer'], done);

export const rejectPayment = (id: number) => billingWrite(onPayment('reject', id), ['payment'], done);

/** Takes an applied one back from its invoices. */
export const reversePayment = (id: number) =>
  billingWrite(onPayment('reverse', id), ['payment', 'invoice', 'customer'], done);

interface QuickPayment {
  customerId: number;
  invoiceNumber: string;
  date: string;
  amount: number;
  method: number;
  bankid: number;
  notes: string;
  ret_vat: boolean;
  ret_is: boolean;
}

/** Records and applies in one go. Gives the customer's new balance, where the server tells it. */
export const quickPayInvoice = ({ customerId, invoiceNumber, method, ret_vat, ret_is, ...fields }: QuickPayment) =>
  billingWrite(
    {
      plug: 'Invoices',
      task: 'quickpay',
      store_family: PACKAGE,
      id: customerId,
      invno: invoiceNumber,
      ...fields,
      mode: method,
      ret_vat: sent(ret_vat),
      ret_is: sent(ret_is),
    },
    ['invoice', 'payment', 'customer'],
    (reply) => {
      const { msg, balance } = record(confirmed(reply));
      return number(msg, undefined) ?? number(balance, undefined);
    },
  );
