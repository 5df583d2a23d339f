import type { Translate } from '@/core/i18n';
import { report } from '@/core/report';
import { readAgain, removeRecord } from '@/core/state/record_writes';
import { firstRead } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';

import {
  applyPayment,
  deletePayment,
  findPayment,
  invoiceNumbers,
  listUnpaidInvoices,
  rejectPayment,
  reversePayment,
  type PaymentRecord,
} from '../api/payments';
import { APPLIED, REJECTED } from '../shared/labels';
import { agreeToExcess } from '../shared/payment_questions';
import { dueFrom } from '../shared/withholding';
import { findUnmoved } from './find_unmoved';
import { sumOfChosen } from './invoice_choice';
import type { PaymentStep } from './payment_actions';

const STEPS = {
  apply: {
    title: 'Apply payment',
    question: 'Apply this payment and attribute it to the invoices?',
    accept: 'Apply¦book the payment',
    send: applyPayment,
    danger: false,
    status: APPLIED,
  },
  reject: {
    title: 'Reject payment',
    question: 'Reject this pending payment?',
    accept: 'Reject',
    send: rejectPayment,
    danger: true,
    status: REJECTED,
  },
  reverse: {
    title: 'Reverse payment',
    question: 'Reverse this applied payment? Invoices will be un-settled.',
    // Which state it has then is the server's to say.
    accept: 'Reverse',
    send: reversePayment,
    danger: true,
    status: undefined,
  },
  delete: {
    title: 'Delete',
    question: 'Delete this payment? This cannot be undone.',
    accept: 'Delete',
    send: deletePayment,
    danger: true,
    status: undefined,
  },
} as const satisfies Record<PaymentStep, object>;

/** What is left to pay of a payment's invoices; undefined where that can't be found out, which must not hold it up. */
async function findDue(payment: PaymentRecord) {
  const { userid, invoices, vat } = payment;
  const unpaid = userid
    ? await listUnpaidInvoices(userid).catch((failure: unknown) => report('unpaid invoices', failure))
    : undefined;
  return unpaid && dueFrom(sumOfChosen(unpaid, invoiceNumbers(invoices)), vat, payment);
}

export interface Shown {
  unit: string;
  /** What a payment is called there. */
  nameOf: (payment: PaymentRecord) => string;
}

/** What a step of one payment asks first, and what then carries it out. `onNews`: it is no longer what was shown. */
export function paymentStep(
  t: Translate,
  step: PaymentStep,
  payment: PaymentRecord,
  { unit, nameOf, onNews }: Shown & { onNews: () => void },
) {
  const { title, question, accept, send, danger, status } = STEPS[step];
  const name = nameOf(payment);
  const asked = (about: string) => ({ text: `${about}\n\n${t(question)}`, accept: t(accept), danger });

  // The answer was given for the payment as it was shown.
  const carryOut = async (agree: Agree) => {
    const now = await readAgain(() => findUnmoved(t, payment));
    const called = nameOf({ ...now, customer: payment.customer });
    if (called !== name) {
      onNews();
      await agree({ title: t('This has been changed meanwhile'), ...asked(called) });
    }
    // While it waited, its invoices may have been paid in another way.
    const due = step === 'apply' ? await firstRead(findDue(now)) : undefined;
    if (due !== undefined) await agreeToExcess(t, agree, { title, accept, amount: now.amount ?? 0, due, unit });
    return send(payment.id);
  };
  const find = () => findPayment(payment);
  return {
    ask: { title: t(title), ...asked(name) },
    work: (agree: Agree) => (step === 'delete' ? removeRecord(() => carryOut(agree), find) : carryOut(agree)),
    status,
  };
}
