import type { TextKey, Translate } from '@/core/i18n';
import type { Agree } from '@/core/state/write';
import { fmtDay } from '@/kit';

import type { PaymentRecord } from '../api/payments';
import { PAYMENT_METHOD_LABELS } from './labels';
import { fmtMoney, hasCents, toCents } from './money';

interface Excess {
  /** Of what is about to be done, and of the button that goes on with it. */
  title: TextKey;
  accept?: TextKey;
  amount: number;
  due: number;
  unit: string;
}

/** A 0 too many is quickly typed, and the invoice would say no more than that it is paid. */
export async function agreeToExcess(t: Translate, agree: Agree, { title, accept = 'Save', amount, due, unit }: Excess) {
  if (amount <= (hasCents(unit) ? toCents(due) : Math.ceil(toCents(due)))) return;
  const compared = `${fmtMoney(amount, unit)} > ${fmtMoney(due, unit)}`;
  const text = `${compared}\n\n${t('More than is due. Record it all the same?')}`;
  await agree({ title: t(title), text, accept: t(accept) });
}

/** Two equal payments of one day are rare, and mostly the same money: typed again after a lost answer, or by a colleague. */
export const agreeToSecond = (t: Translate, agree: Agree, unit: string) => (found: readonly PaymentRecord[]) => {
  const { amount, date, method, invoices, descript } = found[0]!;
  const count = found.length > 1 && `${found.length} ×`;
  const about = [count, fmtMoney(amount, unit), fmtDay(date), t(PAYMENT_METHOD_LABELS[method]), invoices, descript];
  return agree({
    title: t('The record already exists'),
    text: about.filter(Boolean).join(' · '),
    accept: t('Add'),
    of: found.map(({ id }) => id),
  });
};
