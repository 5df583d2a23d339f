/** A document as the editor opens it, as its form holds it, and as it is saved. */
import { text } from '@/core/server/read';
import { AMOUNT, amountText, numberText, readNumber, type NumberLimits } from '@/kit';

import type { EditedInvoice, InvoiceDocument } from '../api/invoices';
import type { BillingRoutes } from '../route_params';
import { INVOICE, PROPOSITION } from '../shared/labels';
import { toEdited, type InvoiceLine, type InvoiceTerms } from '../shared/lines';
import { isDoubtful, percentText, ratioOf, VAT } from '../shared/vat';
import { NEW_LINE } from './line_draft';

export interface OpenedDocument {
  /** As it would be saved unchanged. Without an id it is still to be made, and gets its number then. */
  invoice: EditedInvoice;
  lines: readonly InvoiceLine[];
  customer: string;
  /** The document that it is made from. */
  sourceId?: number;
}

/** What can be changed; numbers as they are typed. */
export interface DocumentDraft extends Pick<
  EditedInvoice,
  'type' | 'descript' | 'month' | 'year' | 'discount_deposit' | 'orderno' | 'orderdate' | 'note'
> {
  /** In percent. */
  vat: string;
  discount: string;
  lines: readonly InvoiceLine[];
}

function thisMonth() {
  const now = new Date();
  return { month: now.getMonth() + 1, year: now.getFullYear() };
}

export function newDocument(given: NonNullable<BillingRoutes['InvoiceEdit']>): OpenedDocument {
  const { type = INVOICE, customerId = 0, customerName = '', vat = 0, unit, vat_reg, phone, email } = given;
  return {
    invoice: {
      number: '',
      type,
      userid: customerId,
      descript: '',
      vat,
      discount: 0,
      discount_deposit: 0,
      unit: text(unit),
      vat_reg: text(vat_reg),
      phone: text(phone),
      email: text(email),
      orderno: '',
      orderdate: '',
      note: '',
      ...thisMonth(),
    },
    lines: [],
    customer: customerName,
  };
}

export function openedDocument({ header, lines }: InvoiceDocument): OpenedDocument {
  const { number, type, userid, descript, vat, discount, discount_deposit, unit, vat_reg, phone, email } = header;
  const { id, orderno, orderdate, note, month, year, customer_name } = header;
  return {
    invoice: {
      id,
      number,
      type,
      userid,
      descript,
      vat,
      discount,
      discount_deposit,
      unit,
      vat_reg,
      phone,
      email,
      orderno,
      orderdate: orderdate.slice(0, 10),
      note,
      ...(month && year ? { month, year } : thisMonth()),
    },
    lines: lines.map(toEdited),
    customer: customer_name,
  };
}

/** A new document with all that stands in another one. */
export function convertedDocument(source: InvoiceDocument, type?: number): OpenedDocument {
  const { invoice, ...rest } = openedDocument(source);
  return {
    ...rest,
    invoice: { ...invoice, id: undefined, number: '', type: type ?? (invoice.type || INVOICE) },
    sourceId: source.header.id,
  };
}

/** The kind of a discount that is an amount; the others are a ratio of the lines' sum. */
export const ADVANCE = 1;

/** Below 0 it would be put on the sum, and no line of the totals would say so. */
export const discountLimits = (kind: number): NumberLimits =>
  kind === ADVANCE ? { ...AMOUNT, min: 0 } : { min: 0, max: 100 };

/** Seldom meant: 1 is all of it, though somebody may have typed it for 1 %. */
const HALF = 0.5;

const discountText = ({ discount, discount_deposit }: InvoiceTerms) =>
  discount ? (discount_deposit === ADVANCE ? amountText : numberText)(discount) : '';

export function draftOf({ invoice, lines }: Pick<OpenedDocument, 'invoice' | 'lines'>): DocumentDraft {
  const { type, descript, month, year, discount_deposit, orderno, orderdate, note } = invoice;
  return {
    type,
    descript,
    month,
    year,
    discount_deposit,
    orderno,
    orderdate,
    note,
    lines,
    vat: percentText(invoice.vat),
    discount: discountText(invoice),
  };
}

/**
 * What was typed of VAT and discount. One that cannot be taken is `wrong`, and counts as 0; one that may be a slip is
 * `doubtful`. A share of the lines' sum is typed as a ratio; what is more than all of it can only be percent.
 */
export function termsOf(draft: Pick<DocumentDraft, 'vat' | 'discount' | 'discount_deposit'>, stored: InvoiceTerms) {
  const { discount_deposit } = draft;
  const vat = readNumber(draft.vat, VAT);
  const isShare = discount_deposit !== ADVANCE;
  const { value: discount = 0, error } = readNumber(draft.discount, discountLimits(discount_deposit));
  // What was not touched goes back as it came, be it one that nobody could type.
  const keepsVat = draft.vat === percentText(stored.vat);
  const keepsDiscount = draft.discount === discountText(stored) && discount_deposit === stored.discount_deposit;
  const isPercent = isShare && !keepsDiscount && discount > 1;
  const typed = isPercent ? ratioOf(discount) : discount;
  const terms: InvoiceTerms = {
    vat: keepsVat ? stored.vat : ratioOf(vat.value ?? 0),
    discount: keepsDiscount ? stored.discount : typed,
    discount_deposit,
  };
  const wrong = { vat: !keepsVat && vat.error !== '', discount: !keepsDiscount && error !== '' };
  const doubtful = {
    vat: !keepsVat && isDoubtful(terms.vat),
    discount: !keepsDiscount && isShare && terms.discount >= HALF,
  };
  return { terms, wrong, doubtful, isPercent };
}

/** What a save sends besides the lines. */
export function toSave(draft: DocumentDraft, opened: EditedInvoice): EditedInvoice {
  const { type, descript, month, year, orderno, orderdate, note } = draft;
  return {
    ...opened,
    ...termsOf(draft, opened).terms,
    type,
    descript: descript.trim(),
    month,
    year,
    note,
    ...(type === PROPOSITION ? { orderno: '', orderdate: '' } : { orderno, orderdate }),
  };
}

/** All that a save sends of a document, in one form, so that what two people have made of it can be compared. */
export type SavedDocument = EditedInvoice & Pick<OpenedDocument, 'lines'>;

export const savedDocument = (draft: DocumentDraft, opened: EditedInvoice): SavedDocument => ({
  ...toSave(draft, opened),
  lines: draft.lines.map((line) => ({ ...NEW_LINE, ...line })),
});

/** As it would be saved unchanged. */
export const unchanged = (opened: OpenedDocument) => savedDocument(draftOf(opened), opened.invoice);
