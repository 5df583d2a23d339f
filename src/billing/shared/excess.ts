import type { Translate } from '@/core/i18n';
import type { Agree } from '@/core/state/write';

import { fmtMoney } from './money';

interface Amounts {
  amount: number;
  due: number;
  unit: string;
}

/** A 0 too many is quickly typed, and the invoice would say no more than that it is paid. Nobody pays broken amounts. */
export async function agreeToExcess(t: Translate, agree: Agree, { amount, due, unit }: Amounts) {
  if (amount <= Math.ceil(due)) return;
  const compared = `${fmtMoney(amount, unit)} > ${fmtMoney(due, unit)}`;
  const text = `${compared}\n\n${t('More than is due. Record it all the same?')}`;
  await agree({ title: t('Record payment'), text, accept: t('Save') });
}
