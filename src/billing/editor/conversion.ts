import type { Translate } from '@/core/i18n';
import { isSame, plain } from '@/core/state/likeness';
import { firstRead } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';
import { fmtDay } from '@/kit';

import { getInvoiceDetail, listInvoices, type InvoiceHeader } from '../api/invoices';
import { INVOICE } from '../shared/labels';
import { computeInvoiceTotals, sumLineTotals } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import { convertedDocument, type OpenedDocument } from './document';

/** Asks before a document is made from one that a colleague has changed or deleted meanwhile, or that is billed already. */
export async function agreeToConversion(t: Translate, agree: Agree, document: OpenedDocument, type: number) {
  const { invoice, lines, sourceId = 0 } = document;
  const [source, others] = await firstRead(
    Promise.all([getInvoiceDetail(sourceId, invoice.userid), type === INVOICE ? listInvoices(invoice.userid) : []]),
  );
  const now = source && convertedDocument(source, invoice.type);
  if (!now || !isSame([now.invoice, now.lines], [invoice, lines])) {
    const total = source && `${t('Total (TTC)')}: ${fmtMoney(source.totals.ttc, invoice.unit)}`;
    await agree({
      title: t('This has been changed meanwhile'),
      text: source ? `${source.header.number} · ${total}` : t('Invoice not found.'),
      accept: t('Save'),
      danger: true,
    });
  }
  // Nothing on an invoice tells what it was made from.
  const later = others.filter((one) => one.type === INVOICE && one.id > sourceId && !one.autogen);
  await agreeToSecond(t, agree, document, later);
}

/** Asks before a document is made beside one of the same text or total, since either may have been corrected. */
export async function agreeToSecond(
  t: Translate,
  agree: Agree,
  { invoice, lines }: Pick<OpenedDocument, 'invoice' | 'lines'>,
  others: readonly InvoiceHeader[],
) {
  const { descript, unit } = invoice;
  const { ttc } = computeInvoiceTotals(invoice, sumLineTotals(lines));
  const found = others.filter((one) => plain(one.descript) === plain(descript) || Math.abs((one.due ?? 0) - ttc) < 1);
  if (!found.length) return;
  const nameOf = ({ number, descript: text, due, date }: (typeof found)[number]) =>
    [number, text, fmtMoney(due, unit), date && fmtDay(date)].filter(Boolean).join(' · ');
  await agree({
    title: t('The record already exists'),
    text: found.map(nameOf).join('\n'),
    accept: t('Add'),
    of: found.map(({ id }) => id),
  });
}
