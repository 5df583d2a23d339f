import { gotNoAnswer, Refused } from '@/core/server/replies';

import { getInvoiceDetail, getNextInvoiceNumber, listInvoices, saveInvoice, type EditedInvoice } from '../api/invoices';
import { buildItemsString, type InvoiceLine } from '../shared/lines';
import { openedDocument } from './document';

async function takeNumber() {
  const number = await getNextInvoiceNumber().catch(() => 0);
  if (number <= 0) throw new Refused('Could not get an invoice number. Check your connection.');
  return String(number);
}

/** A document's number, then what it says and bills. The server may keep blanks and ends of lines in another way. */
function contentOf(invoice: EditedInvoice, lines: readonly InvoiceLine[]) {
  const { number, type, descript, month, year, vat, discount, discount_deposit, orderno, orderdate, note } = invoice;
  const header = [number, type, descript, month, year, vat, discount, discount_deposit, orderno, orderdate, note];
  return [...header, buildItemsString(lines)].join('|').replace(/\s/g, '');
}

/**
 * Makes one new document, however often that is tried: its number and content tell whether an earlier try arrived whose
 * answer was lost. Make it when the form opens.
 */
export function documentMaker() {
  let taken: Promise<string> | undefined;
  /** What was sent. A request may arrive long after its sender has given up, so none is forgotten. */
  const sent: string[] = [];

  /** The number that the document will have. */
  const number = () =>
    (taken ??= takeNumber().catch((failure: unknown) => {
      taken = undefined;
      throw failure;
    }));

  /**
   * The document that a try has made. A colleague may have been given the same number: his document says something else.
   * One that says the same counts as ours, since a second one would bill the customer twice.
   */
  async function findOurs(customerId: number) {
    const tried = new Set(sent.map((content) => content.split('|')[0]));
    for (const { id, number: its } of await listInvoices(customerId)) {
      const document = tried.has(its) && (await getInvoiceDetail(id));
      if (!document) continue;
      const { invoice, lines } = openedDocument(document);
      if (sent.includes(contentOf(invoice, lines))) return { id, number: its };
    }
    return undefined;
  }

  async function create(typed: EditedInvoice, lines: readonly InvoiceLine[]) {
    const invoice = { ...typed, number: await number() };
    const isFirst = !sent.length;
    const arrived = isFirst ? undefined : await findOurs(invoice.userid);
    sent.push(contentOf({ ...invoice, ...arrived }, lines));
    if (arrived) return saveInvoice({ ...invoice, ...arrived }, lines);
    try {
      await saveInvoice(invoice, lines);
    } catch (failure) {
      // Refused it may be there as well: a phone sends a request again by itself when its connection dies, and the
      // second one finds the number taken.
      const ours = await findOurs(invoice.userid).catch(() => null);
      if (ours) return isFirst ? undefined : saveInvoice({ ...invoice, ...ours }, lines);
      // A colleague may have the number.
      if (ours === undefined && !gotNoAnswer(failure)) taken = undefined;
      throw failure;
    }
  }
  return { number, create };
}
