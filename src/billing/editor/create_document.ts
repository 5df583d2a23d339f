import { Refused } from '@/core/server/replies';

import { getInvoiceDetail, getNextInvoiceNumber, listInvoices, saveInvoice, type EditedInvoice } from '../api/invoices';
import { gotNoAnswer } from '../api/requests';
import { buildItemsString, type InvoiceLine } from '../shared/lines';
import { openedDocument } from './document';

async function takeNumber() {
  const number = await getNextInvoiceNumber().catch(() => 0);
  if (number <= 0) throw new Refused('Could not get an invoice number. Check your connection.');
  return String(number);
}

/** What a document says and bills. The server may keep blanks and ends of lines in another way than they were sent. */
function contentOf(invoice: EditedInvoice, lines: readonly InvoiceLine[]) {
  const { type, descript, month, year, vat, discount, discount_deposit, orderno, note } = invoice;
  const header = [type, descript, month, year, vat, discount, discount_deposit, orderno, note];
  return [...header, buildItemsString(lines)].join('|').replace(/\s/g, '');
}

/**
 * Makes one new document, however often that is tried: its number and content tell whether an earlier try arrived whose
 * answer was lost. Make it when the form opens.
 */
export function documentMaker() {
  let taken: Promise<string> | undefined;
  /** The contents that were sent under this number. */
  let sent: string[] = [];

  /** The number that the document will have. */
  const number = () =>
    (taken ??= takeNumber().catch((failure: unknown) => {
      taken = undefined;
      throw failure;
    }));

  /**
   * The id of what a try has made. A colleague may have been given the same number: his document says something else. One
   * that says the same counts as ours, since a second one would bill the customer twice.
   */
  async function findOurs({ userid, number: wanted }: EditedInvoice) {
    const listed = (await listInvoices(userid)).find((one) => one.number === wanted);
    const document = listed && (await getInvoiceDetail(listed.id));
    if (!document) return undefined;
    const { invoice, lines } = openedDocument(document);
    return sent.includes(contentOf(invoice, lines)) ? listed.id : undefined;
  }

  async function create(typed: EditedInvoice, lines: readonly InvoiceLine[]) {
    const invoice = { ...typed, number: await number() };
    const isFirst = !sent.length;
    const arrived = isFirst ? undefined : await findOurs(invoice);
    sent.push(contentOf(invoice, lines));
    if (arrived) return saveInvoice({ ...invoice, id: arrived }, lines);
    try {
      await saveInvoice(invoice, lines);
    } catch (failure) {
      // Refused it may be there as well: a phone sends a request again by itself when its connection dies, and the
      // second one finds the number taken.
      const id = await findOurs(invoice).catch(() => null);
      if (id) return isFirst ? undefined : saveInvoice({ ...invoice, id }, lines);
      // A colleague may have the number.
      if (id === undefined && !gotNoAnswer(failure)) {
        taken = undefined;
        sent = [];
      }
      throw failure;
    }
  }
  return { number, create };
}
