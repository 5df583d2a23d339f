import { gotNoAnswer, MAY_BE_DONE, Refused } from '@/core/server/replies';
import { registerCache } from '@/core/state/caches';
import { soon } from '@/core/state/soon';
import { formatDate, readDate } from '@/core/time/days';

import {
  applyPayment,
  createPayment,
  deletePayment,
  listPayments,
  type NewPayment,
  type PaymentRecord,
} from '../api/payments';
import { PENDING } from './labels';

/** For who saves a payment and gets no answer. */
export const SAVE_AGAIN = 'The server did not answer. Save again: the payment is recorded only once.';

interface Attempt {
  payment: NewPayment;
  /** The payments that waited when its form was opened. */
  before: ReadonlySet<number>;
}

/**
 * By customer, the last payment that got no answer and was not found since. It outlives its form: whoever has closed that
 * one types the same into the next.
 */
const unanswered = new Map<number, Attempt>();
registerCache(() => unanswered.clear());

/** The payments of a customer that are recorded and not applied yet. */
export const waitingPayments = (customerId: number) => listPayments({ customerId, status: PENDING });

/**
 * Records payments of one customer, each of them once. The server cannot tell one that is sent again from a new one: where
 * an answer was lost, this looks among the waiting payments whether it has arrived. Make it when the form opens, so that an
 * earlier payment like it is not taken for it. What it gives records a payment and gives its id, if that can be found out.
 */
export function paymentRecorder(userid: number, waiting = waitingPayments(userid)) {
  const idsOf = async (payments: typeof waiting) => new Set((await payments).map(({ id }) => id));
  let before = idsOf(waiting);
  before.catch(() => undefined);

  return async function record(payment: NewPayment): Promise<number | undefined> {
    // Nothing is sent before it is known what was there.
    const attempt = { payment, before: await before.catch(() => (before = idsOf(waitingPayments(userid)))) };
    const last = unanswered.get(userid);
    if (last && (last.before === attempt.before || isLike(payment, last.payment))) {
      const id = await arrived(last);
      if (id !== undefined && isSame(payment, last.payment)) {
        unanswered.delete(userid);
        return id;
      }
      // What the user has changed since it was sent is in what he sees now, which takes its place.
      if (id !== undefined) await deletePayment(id);
    }

    let id: number | undefined;
    let noAnswer: unknown;
    try {
      id = await createPayment(payment);
    } catch (failure) {
      if (!gotNoAnswer(failure)) throw failure;
      unanswered.set(userid, attempt);
      noAnswer = failure;
    }
    // What is not found out now is looked up before the next try.
    id ??= await soon(arrived(attempt));
    if (id === undefined && noAnswer) throw noAnswer;
    unanswered.delete(userid);
    return id;
  };
}

async function arrived({ payment, before }: Attempt) {
  const found = await waitingPayments(payment.userid);
  return found.find((one) => !before.has(one.id) && isLike(one, payment))?.id;
}

/** The server may write texts in another way than they were sent, and keep no more than two decimals. */
function isLike(one: Pick<PaymentRecord, 'amount' | 'method' | 'invoices' | 'date'>, sent: NewPayment) {
  const numbers = (invoices: string) => invoices.match(/[^\s,;]+/g)?.join();
  const day = readDate(one.date);
  return (
    Math.abs((one.amount ?? 0) - sent.amount) < 0.01 &&
    one.method === sent.method &&
    numbers(one.invoices) === numbers(sent.invoices) &&
    (!day || formatDate(day) === sent.date)
  );
}

const isSame = (one: NewPayment, other: NewPayment) =>
  Object.entries(one).every(([name, value]) => value === other[name as keyof NewPayment]);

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
    if (!gotNoAnswer(failure)) return failure;
    const waiting = await soon(waitingPayments(payment.userid));
    if (!waiting) return new Refused(MAY_BE_DONE);
    // If it no longer waits, only the answer was lost.
    return waiting.some((one) => one.id === id) ? failure : undefined;
  }
}
