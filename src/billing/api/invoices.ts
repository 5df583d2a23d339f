/** Invoices, propositions and the other documents of the billing customers. */
import { ask } from '@/core/server/ask';
import { fields, integer, isOne, number, optionalNumber, record, text, type Row } from '@/core/server/read';
import { confirmed, inSession, refusal, Refused } from '@/core/server/replies';
import { findInPages, readPages, type PageAsked } from '@/core/state/pages';

import {
  buildItemsString,
  computeInvoiceTotals,
  parseInvoiceItems,
  type InvoiceLine,
  type InvoiceTerms,
  type InvoiceTotals,
  type ReadLine,
} from '../shared/lines';
import { billingList, billingWrite, done, listed, newBalance, PACKAGE, parsePlainNumber, sendChange } from './requests';

export type InvoiceHeader = ReturnType<typeof readHeader>;
const readHeader = (row: Row) => ({
  ...readHeaderFields(row),
  userid: integer(row.userid) || integer(row.customerid),
});
const readHeaderFields = fields({
  id: integer,
  /** As text: some servers write more than digits. "" while it has none. */
  number: text,
  /** See `INVOICE_TYPE_LABELS`. */
  type: number,
  customer_name: text,
  descript: text,
  /** See `InvoiceTerms`, as the two below. */
  vat: number,
  discount: number,
  discount_deposit: number,
  /** The currency. */
  unit: text,
  vat_reg: text,
  phone: text,
  email: text,
  orderno: text,
  orderdate: text,
  note: text,
  /** What it bills; months count from 1. */
  month: integer,
  year: integer,
  /** 1 once it is validated, 0 before. Undefined where the server doesn't say, as the two below. */
  valid: (value) => (value === '' ? 0 : optionalNumber(value)),
  paid: (value) => (value === undefined || value === null ? undefined : /^(true|1)$/.test(text(value))),
  /** What was paid so far. */
  payments: (value) => (value === undefined ? undefined : optionalNumber(value || 0)),
  /** An amount, not a day: what is to be paid in all. */
  due: optionalNumber,
  pay_date: text,
  /** Of its payment: see `METHODS`; 0 for none. */
  mode: integer,
  autogen: isOne,
  date: text,
  /** Its age in days, where the date is missing. */
  elaps: optionalNumber,
});

export interface InvoiceDocument {
  header: InvoiceHeader;
  lines: ReadLine[];
  totals: InvoiceTotals;
  /** A payment was recorded since it was read: nobody knows what is left to pay. */
  paidSince?: boolean;
}

/** A page of the customer's documents, the newest first. */
export async function readInvoices(customerId: number, { start, limit }: Pick<PageAsked, 'start' | 'limit'>) {
  const params = { start, limit, sort: 'id', dir: 'DESC', id: customerId };
  const { rows: found, total } = await billingList('Invoices', 'list', params);
  // In a list a state without a value is that of a document that waits.
  const documents = found.map((row) => readHeader(row.valid === null ? { ...row, valid: 0 } : row));
  return { rows: documents.map((document) => ({ ...document, userid: document.userid || customerId })), total };
}

export const INVOICE_PAGES = { size: 500, keyOf: ({ id }: InvoiceHeader) => id, whole: true };

const findInvoice = (id: number, customerId: number) =>
  findInPages(
    (asked) => readInvoices(customerId, asked),
    INVOICE_PAGES,
    (one) => one.id === id,
  );

/** All of them. */
export const listInvoices = (customerId: number) =>
  readPages((asked) => readInvoices(customerId, asked), INVOICE_PAGES);

/**
 * Null when there is no such document. A server that has too much to do refuses it as well: then it counts as gone only if
 * its customer's list lacks it, too. Without a customer a reason fails.
 */
export async function getInvoiceDetail(id: number, customerId = 0): Promise<InvoiceDocument | null> {
  const reply = inSession(await ask({ plug: 'InvoiceEdit', package: PACKAGE, task: 'list', id }));
  const refused = refusal(record(reply));
  if (refused !== undefined) {
    if (customerId ? !(await findInvoice(id, customerId)) : !refused) return null;
    throw new Refused(refused);
  }
  const [row] = listed(reply).rows;
  if (!row) return null;
  const header = readHeader(row);
  const lines = parseInvoiceItems(text(row.items));
  const ht = lines.reduce((sum, { total }) => sum + total, 0);
  return { header, lines, totals: computeInvoiceTotals(header, ht) };
}

/** 0 when the server gives none. */
export async function getNextInvoiceNumber(): Promise<number> {
  return integer(await ask({ plug: 'InvoiceEdit', package: PACKAGE, task: 'getnum' }));
}

export type EditedInvoice = InvoiceTerms &
  Pick<
    InvoiceHeader,
    | 'number'
    | 'type'
    | 'userid'
    | 'descript'
    | 'unit'
    | 'vat_reg'
    | 'phone'
    | 'email'
    | 'orderno'
    | 'orderdate'
    | 'note'
    | 'month'
    | 'year'
  > & {
    /** None makes a new document. */
    id?: number;
  };

/** What a refusal begins with when the server names a fault of its database on the lines after. */
export const SQL_ERROR = '_SQL_ERROR_';

/** Unlike all other writes this one names its plug-in in the body. */
export function saveInvoice({ id, userid, ...rest }: EditedInvoice, lines: readonly InvoiceLine[]) {
  const selector = { plug: 'InvoiceEdit', package: PACKAGE, task: id ? 'update' : 'new' };
  const document = { ...selector, ...rest, items: buildItemsString(lines), ...(id ? { id } : { userid }) };
  return sendChange(document, {}, ['invoice', 'customer'], (reply) => {
    const { msg, desc } = record(reply);
    if (msg === SQL_ERROR) throw new Refused(`${SQL_ERROR}\n${text(desc)}`);
    confirmed(reply);
  });
}

const ofInvoice = (task: string, id: number) => ({ plug: 'Invoices', task, store_family: PACKAGE, id });

export const deleteInvoiceById = (id: number) => billingWrite(ofInvoice('delete', id), ['invoice', 'customer'], done);

/** Gives the customer's new balance, as the next two do. */
export const validateInvoice = (id: number) =>
  billingWrite(ofInvoice('validate', id), ['invoice', 'customer'], newBalance);

export const rollbackInvoice = (id: number) =>
  billingWrite(ofInvoice('rollback', id), ['invoice', 'payment', 'customer'], newBalance);

export const recalcCustomerBalance = (customerId: number) =>
  billingWrite(ofInvoice('recalc', customerId), ['customer'], newBalance);

/** Of the refusal when the customer has validated invoices. */
export const BLOCKED = '_BLOCKED_';

/** Sets a customer's account back to nothing. */
export const flashAccount = (customerId: number) =>
  billingWrite(ofInvoice('flash', customerId), ['customer', 'invoice', 'payment'], (reply) => {
    const answer = parsePlainNumber(reply);
    if (answer !== 1) throw new Refused(answer === 0 ? BLOCKED : (refusal(reply) ?? ''));
  });
