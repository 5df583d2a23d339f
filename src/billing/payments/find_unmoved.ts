import type { Translate } from '@/core/i18n';
import { Refused } from '@/core/server/replies';

import { findPayment, type PaymentRecord } from '../api/payments';
import { PAYMENT_STATUSES } from '../shared/labels';

/**
 * Reads a payment again, right before something is done with it. Fails where a colleague has moved it on: nothing that is
 * offered for its old state holds any more.
 */
export async function findUnmoved(t: Translate, payment: PaymentRecord): Promise<PaymentRecord | undefined> {
  const now = await findPayment(payment);
  if (!now || now.status === payment.status) return now;
  const state = PAYMENT_STATUSES.find(({ value }) => value === now.status);
  const said = [t('This has been changed meanwhile'), state && `${t('Status')}: ${t(state.label)}`];
  throw new Refused(said.filter(Boolean).join('\n'));
}
