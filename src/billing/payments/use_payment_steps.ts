import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';

import { applyPayment, deletePayment, rejectPayment, reversePayment, type PaymentRecord } from '../api/payments';
import { APPLIED, REJECTED } from '../shared/labels';
import type { PaymentStep } from './payment_actions';

const STEPS = {
  apply: {
    ...{
      title: 'Apply payment',
      question: 'Apply this payment and attribute it to the invoices?',
      accept: 'Apply¦book the payment',
    },
    ...{ send: applyPayment, danger: false, status: APPLIED },
  },
  reject: {
    ...{ title: 'Reject payment', question: 'Reject this pending payment?', accept: 'Reject' },
    ...{ send: rejectPayment, danger: true, status: REJECTED },
  },
  reverse: {
    ...{ title: 'Reverse payment', question: 'Reverse this applied payment? Invoices will be un-settled.' },
    // Which state it has then is the server's to say.
    ...{ accept: 'Reverse', send: reversePayment, danger: true, status: undefined },
  },
  delete: {
    ...{ title: 'Delete', question: 'Delete this payment? This cannot be undone.', accept: 'Delete' },
    ...{ send: deletePayment, danger: true, status: undefined },
  },
} satisfies Record<PaymentStep, object>;

/** Carries out a step of one payment, once the user has confirmed it. `name` is what the payment is called there. */
export function usePaymentSteps(payments: Loaded<PaymentRecord[]>) {
  const t = useT();
  const { write, running } = useWrite({ parallel: true });

  const take = (step: PaymentStep, { id }: PaymentRecord, name: string) => {
    const { title, question, accept, send, danger, status } = STEPS[step];
    write(() => send(id), {
      ask: { title: t(title), text: `${name}\n\n${t(question)}`, accept: t(accept), danger },
      key: String(id),
      about: name,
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
