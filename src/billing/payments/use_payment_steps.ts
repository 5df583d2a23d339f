import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';

import type { PaymentRecord } from '../api/payments';
import type { PaymentStep } from './payment_actions';
import { paymentStep, type Shown } from './payment_steps';

/** Carries out a step of one payment, once the user has confirmed it. */
export function usePaymentSteps(payments: Loaded<PaymentRecord[]>, shown: Shown) {
  const t = useT();
  const { write, running } = useWrite({ parallel: true });

  const take = (step: PaymentStep, payment: PaymentRecord) => {
    const { id } = payment;
    const { ask, work, status } = paymentStep(t, step, payment, { ...shown, onNews: payments.reloadQuietly });
    write(work, {
      ask,
      key: String(id),
      about: shown.nameOf(payment),
      title: t('Payments'),
      refused: 'Failed',
      // Until the list has come again it must not offer the same step once more.
      done: () =>
        payments.change((rows) =>
          rows.flatMap((row) => (row.id !== id ? row : step === 'delete' ? [] : { ...row, status })),
        ),
    });
  };
  return { take, isTaken: ({ id }: PaymentRecord) => running.includes(String(id)) };
}
