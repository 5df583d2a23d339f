import type { Translate } from '@/core/i18n';
import { plain } from '@/core/state/likeness';
import { firstRead } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';
import { fmtDay } from '@/kit';

import { listInvoices } from '../api/invoices';
import { INVOICE } from '../shared/labels';
import { computeInvoiceTotals, sumLineTotals } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import type { OpenedDocument } from './document';

/**
 * Asks before a document is billed a second time. Nothing on an invoice tells what it was made from: it is a later one with
 * the same text or total, since either may have been corrected. With `left`, it is one of these numbers.
 */
export async function agreeToSecondInvoice(
  t: Translate,
  agree: Agree,
  { invoice, lines, sourceId = 0 }: Omit<OpenedDocument, 'customer'>,
  left?: readonly string[],
) {
  const { userid, descript, unit } = invoice;
  const { ttc } = computeInvoiceTotals(invoice, sumLineTotals(lines));
  const found = (await firstRead(listInvoices(userid))).filter(
    (one) =>
      (left ? left.includes(one.number) : one.type === INVOICE && one.id > sourceId && !one.autogen) &&
      (plain(one.descript) === plain(descript) || Math.abs((one.due ?? 0) - ttc) < 1),
  );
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
