import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { isSame } from '@/core/state/record_writes';
import { firstRead, soon } from '@/core/state/soon';
import { formatDate, readDate } from '@/core/time/days';

import {
  applyPayment,
  createPayment,
  deletePayment,
  listPayments,
  type NewPayment,
  type PaymentRecord,
} from '../api/payments';
import { PENDING, stands } from './labels';

/** For who saves a payment and gets no answer. */
export const SAVE_AGAIN = 'The server did not answer. Save again: the payment is recorded only once.';

interface Attempt {
  payment: NewPayment;
  /** The customer's payments before it was sent. */
  before: readonly PaymentRecord[];
}

/** The payments of a customer that are recorded and not applied yet. */
export const waitingPayments = (customerId: number) => listPayments({ customerId, status: PENDING });

/** Those that count. A colleague may have applied one at once; a long list may end before one that still waits. */
async function standingPayments(customerId: number) {
  const found = await Promise.all([waitingPayments(customerId), listPayments({ customerId })]);
  return found.flat().filter(stands);
}

/**
 * Records payments of one customer, each of them once. The server cannot tell one that is sent again from a new one: where
 * an answer was lost, this looks among the customer's payments whether it has arrived. Make it when the form opens. What it
 * gives records a payment and gives its id, if that can be found out. Where one like it stands in the books already, be it
 * from another form or a colleague, `again` is asked whether this is a second one; it fails for a no.
 */
export function paymentRecorder(userid: number) {
  /** What got no answer. A request may arrive long after its sender has given up. */
  let unanswered: Attempt[] = [];
  /** Those that the user knows of. */
  const known = new Set<number>();

  return async function record(
    payment: NewPayment,
    again: (found: PaymentRecord) => Promise<void>,
  ): Promise<number | undefined> {
    // Nothing is sent before it is known what is there.
    const before = await firstRead(standingPayments(userid));
    for (const attempt of unanswered) {
      const found = arrivedOf(attempt, before);
      if (!found || known.has(found.id)) continue;
      if (isSame(payment, attempt.payment)) {
        unanswered = [];
        return found.id;
      }
      // What the user has changed since it was sent is in what he sees now, which takes its place, unless a colleague has
      // gone on with it.
      if (found.status === PENDING && found.invoices === attempt.payment.invoices) await deletePayment(found.id);
      else await again(found);
      known.add(found.id);
    }
    const alike = before.filter((one) => !known.has(one.id) && isLike(one, payment));
    if (alike[0]) await again(alike[0]);
    alike.forEach(({ id }) => known.add(id));

    const attempt = { payment, before };
    let id: number | undefined;
    let noAnswer: unknown;
    try {
      id = await createPayment(payment);
    } catch (failure) {
      if (!gotNoAnswer(failure)) throw failure;
      unanswered.push(attempt);
      noAnswer = failure;
    }
    // What is not found out now is looked up before the next try.
    id ??= (await soon(standingPayments(userid).then((now) => arrivedOf(attempt, now))))?.id;
    if (id === undefined && noAnswer) throw noAnswer;
    unanswered = [];
    return id;
  };
}

const arrivedOf = ({ payment, before }: Attempt, now: readonly PaymentRecord[]) =>
  now.find((one) => !before.some(({ id }) => id === one.id) && isLike(one, payment));

/**
 * The server may write texts in another way than they were sent, and keep no more than two decimals. A colleague may have
 * said meanwhile which invoices it is for.
 */
function isLike(one: PaymentRecord, sent: NewPayment) {
  const numbers = (invoices: string) => invoices.match(/[^\s,;]+/g)?.join();
  const day = readDate(one.date);
  return (
    Math.abs((one.amount ?? 0) - sent.amount) < 0.01 &&
    one.method === sent.method &&
    (!sent.invoices || numbers(one.invoices) === numbers(sent.invoices)) &&
    (!day || formatDate(day) === sent.date)
  );
}

/**
 * Records a payment and settles its invoice with it. Fails only while nothing is recorded; gives why it could not be
 * applied, or nothing when it was.
 */
export async function recordInvoicePayment(
  record: ReturnType<typeof paymentRecorder>,
  ...[payment, again]: Parameters<typeof record>
): Promise<unknown> {
  const id = await record(payment, again);
  if (id === undefined) return new Refused('');
  try {
    await applyPayment(id);
  } catch (failure) {
    const waiting = await soon(waitingPayments(payment.userid));
    if (!waiting) return gotNoAnswer(failure) ? new Refused(MAY_BE_DONE) : failure;
    // If it no longer waits, only the answer was lost, or it was asked for twice.
    return waiting.some((one) => one.id === id) ? failure : undefined;
  }
}
