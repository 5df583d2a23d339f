import { Refused } from '@/core/server/replies';

import { getNextInvoiceNumber, listInvoices, saveInvoice, type EditedInvoice } from '../api/invoices';
import { gotNoAnswer } from '../api/requests';
import type { InvoiceLine } from '../shared/lines';

async function takeNumber() {
  const number = await getNextInvoiceNumber().catch(() => 0);
  if (number <= 0) throw new Refused('Could not get an invoice number. Check your connection.');
  return String(number);
}

const findStored = async ({ userid, number, descript }: EditedInvoice) =>
  (await listInvoices(userid)).find((one) => one.number === number && one.descript.trim() === descript) ?? null;

/**
 * Makes one new document, however often that is tried: its number tells whether an earlier try arrived whose answer was
 * lost. Make it when the form opens.
 */
export function documentMaker() {
  let taken: Promise<string> | undefined;
  let unanswered: EditedInvoice | undefined;

  /** The number that the document will have. */
  const number = () =>
    (taken ??= takeNumber().catch((failure: unknown) => {
      taken = undefined;
      throw failure;
    }));

  async function create(typed: EditedInvoice, lines: readonly InvoiceLine[]) {
    const invoice = { ...typed, number: await number() };
    const isFirst = !unanswered;
    const arrived = unanswered && (await findStored(unanswered));
    if (arrived) return saveInvoice({ ...invoice, id: arrived.id }, lines);
    try {
      await saveInvoice(invoice, lines);
    } catch (failure) {
      if (gotNoAnswer(failure)) unanswered = invoice;
      // Refused it may be there as well: a phone sends a request again by itself when its connection dies, and the
      // second one finds the number taken.
      const stored = await findStored(invoice).catch(() => undefined);
      if (stored) return isFirst ? undefined : saveInvoice({ ...invoice, id: stored.id }, lines);
      // Somebody else may have taken the number.
      if (stored === null && !gotNoAnswer(failure)) taken = unanswered = undefined;
      throw failure;
    }
  }
  return { number, create };
}
