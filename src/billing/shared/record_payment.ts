import { Refused } from '@/core/server/replies';

import { applyPayment, createPayment, listPayments, type NewPayment } from '../api/payments';
import { gotNoAnswer } from '../api/requests';
import { APPLIED, PENDING } from './labels';

const sameMoney = (one: Pick<NewPayment, 'amount' | 'method' | 'invoices'> & { date: string }, other: NewPayment) =>
  one.amount === other.amount &&
  one.method === other.method &&
  one.invoices === other.invoices &&
  one.date.startsWith(other.date);

/**
 * Records payments of one customer, each of them once: where an answer was lost, it looks whether the payment has arrived
 * before it is sent again. Make it when the form opens, so that an earlier payment like it is not taken for it. What it
 * gives records a payment and gives its id, if the server tells it.
 */
export function paymentRecorder(userid: number) {
  const pending = () => listPayments({ customerId: userid, status: PENDING });
  let before = pending();
  before.catch(() => undefined);
  let unanswered: NewPayment | undefined;

  const arrived = async (sent: NewPayment) => {
    const known = new Set((await before).map(({ id }) => id));
    return (await pending()).find(
      (payment) => !known.has(payment.id) && sameMoney({ ...payment, amount: payment.amount ?? 0 }, sent),
    );
  };

  return async function record(payment: NewPayment): Promise<number | undefined> {
    // Nothing is sent before it is known what was there.
    await before.catch(() => (before = pending()));
    if (unanswered) {
      const found = await arrived(unanswered);
      const asTyped = sameMoney(payment, unanswered);
      unanswered = undefined;
      if (found && !asTyped) throw new Refused(ALREADY_THERE);
      if (found) return found.id;
    }
    try {
      return await createPayment(payment);
    } catch (failure) {
      if (!gotNoAnswer(failure)) throw failure;
      unanswered = payment;
      const found = await arrived(payment).catch(() => undefined);
      if (!found) throw failure;
      unanswered = undefined;
      return found.id;
    }
  };
}

const ALREADY_THERE = 'The payment was already recorded as you first typed it. Change it under Payments.';

/**
 * Records a payment and settles its invoice with it. Fails only while nothing is recorded; gives why it could not be
 * applied, or nothing when it was.
 */
export async function recordInvoicePayment(
  record: ReturnType<typeof paymentRecorder>,
  payment: NewPayment,
): Promise<unknown> {
  const id = await record(payment);
  if (id === undefined) return new Refused('');
  try {
    await applyPayment(id);
  } catch (failure) {
    if (gotNoAnswer(failure) && (await isApplied(id, payment.userid))) return undefined;
    return failure;
  }
}

async function isApplied(id: number, customerId: number) {
  const applied = await listPayments({ customerId, status: APPLIED }).catch(() => []);
  return applied.some((payment) => payment.id === id);
}
