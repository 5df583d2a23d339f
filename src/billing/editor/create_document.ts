import { gotNoAnswer, Refused } from '@/core/server/replies';
import { isSame } from '@/core/state/likeness';
import { firstRead, thisAccount } from '@/core/state/soon';
import { inTurn } from '@/core/state/turns';
import { fold } from '@/core/text/finder';
import { htmlToText } from '@/kit/values/html_text';

import {
  getInvoiceDetail,
  getNextInvoiceNumber,
  listInvoices,
  saveInvoice,
  type EditedInvoice,
  type InvoiceDocument,
  type InvoiceHeader,
} from '../api/invoices';
import { sumLineTotals, type InvoiceLine } from '../shared/lines';

async function takeNumber() {
  const number = await getNextInvoiceNumber().catch(() => 0);
  if (number <= 0) throw new Refused('Could not get an invoice number. Check your connection.');
  return String(number);
}

interface Sent extends Pick<EditedInvoice, 'number' | 'type' | 'month' | 'descript'> {
  /** Before discount and VAT, whose rates a server may round. */
  total: number;
  /** All of it, as it was typed. */
  content: unknown;
}

const isOf = ({ header, totals }: InvoiceDocument, { number, type, month, descript, total }: Sent) =>
  header.number === number &&
  header.type === type &&
  (!header.month || header.month === month) &&
  Math.abs(totals.ht - total) < 1 &&
  isText(header.descript, descript);

/** A server may write accents and signs in another way, and cut a long text. */
function isText(stored: string, sent: string) {
  const [there = '', whole = ''] = [stored, sent].map((text) => fold(htmlToText(text)).replace(/[^\p{L}\p{N}]/gu, ''));
  return there === whole || (there.length > 30 && whole.startsWith(there));
}

/** What is being sent, also by forms that were left meanwhile. */
const underWay = new Set<readonly Sent[]>();

/**
 * Makes one new document, however often that is tried: what it is and bills tells whether an earlier try arrived whose
 * answer was lost. Make it when the form opens.
 */
export function documentMaker() {
  let taken: Promise<string> | undefined;
  /** What was sent. A request may arrive long after its sender has given up, so none is forgotten. */
  const sent: Sent[] = [];
  /** What was under way when the form opened. The user, who didn't find it listed, may type it again. */
  const left = [...underWay];

  /** The number that the document will have. */
  const number = () =>
    (taken ??= takeNumber().catch((failure: unknown) => {
      taken = undefined;
      throw failure;
    }));

  /**
   * The document that a try has made. A colleague may have been given the same number: his document bills something else.
   * One that bills the same counts as ours, since a second one would bill the customer twice.
   */
  async function findOurs(customerId: number) {
    const tried = new Set(sent.map(({ number: its }) => its));
    for (const { id, number: its } of await listInvoices(customerId)) {
      const document = tried.has(its) && (await getInvoiceDetail(id, customerId));
      if (document && sent.some((one) => isOf(document, one))) return { id, number: its };
    }
    return undefined;
  }

  /** What has come of those that were under way. */
  async function findLeft(customerId: number) {
    const numbers = left.flat().map((one) => one.number);
    return numbers.length
      ? (await firstRead(listInvoices(customerId))).filter((one) => numbers.includes(one.number))
      : [];
  }

  /** `check` comes right before a new one is sent, and fails where there must be none beside those that it is given. */
  async function attempt(
    typed: EditedInvoice,
    lines: readonly InvoiceLine[],
    check?: (left: readonly InvoiceHeader[]) => Promise<void>,
  ) {
    const stays = thisAccount();
    const invoice = { ...typed, number: await number() };
    const content = [typed, lines];
    /** Then what has arrived is not sent again: a colleague may have gone on with it. */
    const isAsSent = () => sent.every((one) => isSame(one.content, content));
    const arrived = sent.length ? await findOurs(invoice.userid) : undefined;
    if (!arrived) await check?.(await findLeft(invoice.userid));
    stays();
    if (arrived && isAsSent()) return;
    const document = { ...invoice, ...arrived };
    const { type, month, descript } = document;
    sent.push({ number: document.number, type, month, descript, total: sumLineTotals(lines), content });
    if (arrived) return saveInvoice(document, lines);
    try {
      await saveInvoice(invoice, lines);
    } catch (failure) {
      // Refused it may be there as well: a phone sends a request again by itself when its connection dies, and the
      // second one finds the number taken.
      const ours = await findOurs(invoice.userid).catch(() => null);
      if (ours && isAsSent()) return;
      if (ours) {
        stays();
        return saveInvoice({ ...invoice, ...ours }, lines);
      }
      // A colleague may have the number.
      if (ours === undefined && !gotNoAnswer(failure)) taken = undefined;
      throw failure;
    }
  }

  async function make(...document: Parameters<typeof attempt>) {
    const stays = thisAccount();
    const first = await number();
    stays();
    try {
      await attempt(...document);
    } catch (failure) {
      // Where there is another number by now, a colleague has this one. The user never chose it, so he isn't bothered.
      if (taken || (await number().catch(() => first)) === first) throw failure;
      stays();
      await attempt(...document);
    }
  }

  function create(...document: Parameters<typeof attempt>) {
    const stays = thisAccount();
    underWay.add(sent);
    const made = inTurn('new document', () => {
      stays();
      // One that was under way has by now the number that this form was given, too.
      if (left.length && !sent.length) taken = undefined;
      return make(...document);
    });
    return made.finally(() => underWay.delete(sent));
  }
  return { number, create };
}
