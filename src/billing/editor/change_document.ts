import { isSame, plain } from '@/core/state/likeness';
import { conflictsOver, type Together, type Undo } from '@/core/state/merging';
import { changeRecord } from '@/core/state/record_writes';

import { getInvoiceDetail, saveInvoice, type InvoiceDocument } from '../api/invoices';
import type { InvoiceLine } from '../shared/lines';
import { toCents } from '../shared/money';
import {
  openedDocument,
  savedDocument,
  unchanged,
  type DocumentDraft,
  type OpenedDocument,
  type SavedDocument,
} from './document';

/** A server may write texts otherwise than they were sent, and keep two decimals. */
const roughly = (lines: readonly InvoiceLine[] = []) =>
  lines.map(({ name, details, qty, price, ...line }) => ({
    ...line,
    texts: [name, details].map(plain),
    amounts: [qty, price].map(toCents),
  }));

const TOGETHER: readonly Together<SavedDocument>[] = [
  { kinds: ['discount_deposit'], fields: ['discount'] },
  { kinds: ['month', 'year'] },
];

/**
 * Gives what changes a document that is there, and leaves what a colleague has changed meanwhile. Where both have changed
 * the lines, `decide` is asked, with the other's document; it fails for a no. For `undo` see there. Make it when the form
 * opens.
 */
export function documentChanger(opened: OpenedDocument) {
  const { id = 0, userid } = opened.invoice;
  const was = unchanged(opened);
  const sent = new Map<string, unknown[]>();
  const isConflict = conflictsOver(was.lines);
  /** The lines that were sent: after a lost answer they are no colleague's. */
  const own: (readonly InvoiceLine[])[] = [];

  return async function change(
    draft: DocumentDraft,
    { decide, undo }: { decide: (theirs: InvoiceDocument) => Promise<void>; undo: Undo<SavedDocument> },
  ) {
    const edited = savedDocument(draft, opened.invoice);
    let last: InvoiceDocument | null = null;
    const read = async () => {
      last = await getInvoiceDetail(id, userid);
      return last && unchanged(openedDocument(last));
    };
    const send = async ({ lines, ...invoice }: SavedDocument, now: Partial<SavedDocument>) => {
      const found = own.find((mine) => isSame(roughly(mine), roughly(now.lines))) ?? now.lines;
      if (last && isConflict(edited.lines, found)) await decide(last);
      own.push(edited.lines);
      await saveInvoice(invoice, lines);
    };
    await changeRecord({ of: id, was, edited, read, send, sent, together: TOGETHER, undo });
  };
}
