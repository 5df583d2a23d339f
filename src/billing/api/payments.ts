import { ask } from '@/core/server/ask';
import { fields, integer, number, optionalNumber, record, text } from '@/core/server/read';
import { confirmed, inSession, refusal } from '@/core/server/replies';

import { billingList, billingWrite, done, listed, PACKAGE, tellScreens } from './requests';

const isHeld = (value: unknown) => Boolean(value) && value !== '0';

export type PaymentRecord = ReturnType<typeof readPayment>;
const readPayment = fields({
  id: integer,
  userid: integer,
  /** The customer's name, in lists of several customers. */
  customer: text,
  date: text,
  amount: optionalNumber,
  /** See `METHODS`. */
  method: integer,
  /** The numbers of the invoices that it settles, as text; see `invoiceNumbers`. */
  invoices: text,
  /** 0 for none. */
  bankid: integer,
  descript: text,
  /** See `PAYMENT_STATUSES`; undefined where the server doesn't say. */
  status: optionalNumber,
  /** The rate that it carries. */
  vat: number,
  /** The customer keeps the tax back and pays it to the state himself. */
  hold_vat: isHeld,
  hold_is: isHeld,
});

export type UnpaidInvoice = ReturnType<typeof readUnpaid>;
const readUnpaid = fields({
  number: text,
  descript: text,
  /** What is still due of the total. */
  remaining: number,
  total: number,
});

interface PaymentQuery {
  /** All states when left out. */
  status?: number;
  /** All customers when left out. */
  customerId?: number;
  query?: string;
}

/** Of a longer list only the newest are read. */
export const MOST_PAYMENTS = 500;

export async function listPayments({ status, customerId, query }: PaymentQuery): Promise<PaymentRecord[]> {
  const params = { start: 0, limit: MOST_PAYMENTS, status, userid: customerId || undefined, query: query || undefined };
  const found = (await billingList('Payments', 'list', params)).rows.map(readPayment);
  return found.map((payment) => ({ ...payment, userid: payment.userid || customerId || 0 }));
}

/** Reads a payment again; undefined when it is gone. */
export async function findPayment({ id, userid, status }: PaymentRecord): Promise<PaymentRecord | undefined> {
  const among = async (query: PaymentQuery) => (await listPayments(query)).find((one) => one.id === id);
  const found = (await among({ customerId: userid, status })) ?? (await among({ customerId: userid }));
  if (found?.status !== status) tellScreens('payment');
  return found;
}

/** Undefined where the server doesn't say what is due. */
export async function listUnpaidInvoices(userid: number): Promise<UnpaidInvoice[] | undefined> {
  const reply = inSession(await ask({ plug: 'Payments', package: PACKAGE, task: 'unpaid_invoices', userid }));
  return refusal(record(reply)) === undefined ? listed(reply).rows.map(readUnpaid) : undefined;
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
export const createPayment = ({ hold_vat, hold_is, ...rest }: NewPayment): Promise<number | undefined> =>
  billingWrite(
    { plug: 'Payments', task: 'new', ...rest, hold_vat: sent(hold_vat), hold_is: sent(hold_is) },
    ['payment'],
    (reply) => number(record(confirmed(reply)).msg, undefined) || undefined,
  );

type ChangedPayment = Omit<NewPayment, 'userid' | 'payment_type'> & { id: number; vat: number };

export const updatePayment = ({ hold_vat, hold_is, ...rest }: ChangedPayment) =>
  billingWrite(
    { plug: 'Payments', task: 'update', ...rest, hold_vat: sent(hold_vat), hold_is: sent(hold_is) },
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
export const quickPayInvoice = ({ customerId, invoiceNumber, method, ret_vat, ret_is, ...rest }: QuickPayment) =>
  billingWrite(
    {
      plug: 'Invoices',
      task: 'quickpay',
      store_family: PACKAGE,
      id: customerId,
      invno: invoiceNumber,
      ...rest,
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
