import { report } from '@/core/report';
import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { isSame, plain } from '@/core/state/likeness';
import { AccountLeft, firstRead, soon, thisAccount } from '@/core/state/soon';
import { inTurn } from '@/core/state/turns';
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
  /** What was left of its invoice then. */
  due?: number;
  /** Once it was found. Another one like it is a colleague's from then on. */
  id?: number;
}

/** The payments of a customer that are recorded and not applied yet. */
export const waitingPayments = (customerId: number) => listPayments({ customerId, status: PENDING });

/** Those that count. A colleague may have applied one at once; a long list may end before one that still waits. */
async function standingPayments(customerId: number) {
  const found = await Promise.all([waitingPayments(customerId), listPayments({ customerId })]);
  const each = new Map(found.flat().map((one) => [one.id, one]));
  return [...each.values()].filter(stands);
}

/**
 * Records payments of one customer, each of them once. The server cannot tell one that is sent again from a new one: where
 * an answer was lost, this looks among the customer's payments whether it has arrived. Make it when the form opens. What it
 * gives records a payment and gives that attempt, with the payment's id if it can be found out. Where some like it stand in
 * the books already, be it from another form or a colleague, `again` is asked whether this is a further one; it fails for a
 * no. `check`, which runs beside the first reading, fails where there must be none, and gives what is left of the payment's
 * invoice.
 */
export function paymentRecorder(userid: number) {
  /** What got no answer. A request may arrive long after its sender has given up. */
  let unanswered: Attempt[] = [];
  /** Those that the user knows of. */
  const known = new Set<number>();

  return async function record(
    payment: NewPayment,
    again: (found: readonly PaymentRecord[]) => Promise<void>,
    check?: () => Promise<number>,
  ): Promise<Attempt> {
    const stays = thisAccount();
    // Nothing is sent before it is known what is there.
    const [before, due] = await Promise.all([firstRead(standingPayments(userid)), check?.()]);
    const fresh = before.filter(({ id }) => !known.has(id));
    const arrived = unanswered.flatMap((attempt) => {
      const found = findAttempt(attempt, fresh);
      return found ? [{ found, sent: attempt.payment }] : [];
    });
    const same = arrived.find(({ sent }) => isSame(payment, sent))?.found;
    // What the user has changed since it was sent is in what he sees now, which takes its place.
    const replaced = arrived.filter(({ found, sent }) => found !== same && isUntouched(found, sent));
    const alike = fresh.filter(
      (one) =>
        one !== same &&
        !replaced.some(({ found }) => found === one) &&
        (arrived.some(({ found }) => found === one) || (!same && isLike(one, payment))),
    );
    if (alike.length) await again(alike);
    for (const { id } of alike) known.add(id);
    for (const { id } of new Set(replaced.map(({ found }) => found))) {
      stays();
      await deletePayment(id);
    }
    if (same) {
      unanswered = [];
      return { payment, before, due, id: same.id };
    }

    stays();
    const attempt: Attempt = { payment, before, due };
    let noAnswer: unknown;
    try {
      attempt.id = await createPayment(payment);
    } catch (failure) {
      if (!gotNoAnswer(failure)) throw failure;
      unanswered.push(attempt);
      noAnswer = failure;
    }
    // What is not found out now is looked up before the next try.
    if (attempt.id === undefined) await soon(standingPayments(userid).then((now) => findAttempt(attempt, now)));
    if (attempt.id === undefined && noAnswer) throw noAnswer;
    unanswered = [];
    return attempt;
  };
}

function findAttempt(attempt: Attempt, now: readonly PaymentRecord[]) {
  const { payment, before } = attempt;
  attempt.id ??= now.find((one) => !before.some(({ id }) => id === one.id) && isLike(one, payment))?.id;
  return now.find(({ id }) => id === attempt.id);
}

/**
 * The server may write texts in another way than they were sent, and keep no more than two decimals. A colleague may have
 * said meanwhile which invoices it is for.
 */
function isLike(one: PaymentRecord, sent: NewPayment) {
  const day = readDate(one.date);
  return (
    Math.abs((one.amount ?? 0) - sent.amount) < 0.01 &&
    one.method === sent.method &&
    (!sent.invoices || numbers(one.invoices) === numbers(sent.invoices)) &&
    (!day || formatDate(day) === sent.date)
  );
}

const numbers = (invoices: string) => invoices.match(/[^\s,;]+/g)?.join();

/** As it was sent, as far as one can tell: no colleague has gone on with it, nor is it his. */
const isUntouched = (one: PaymentRecord, sent: NewPayment) =>
  one.status === PENDING &&
  numbers(one.invoices) === numbers(sent.invoices) &&
  plain(one.descript) === plain(sent.descript);

const unread = (failure: unknown) => report('waiting payments', failure);

type Recording = Parameters<ReturnType<typeof paymentRecorder>>;

/** One whose form was left while it is on its way must have come before the next one looks for it. */
function inTurnOf<Result>({ userid }: NewPayment, work: () => Promise<Result>): Promise<Result> {
  const stays = thisAccount();
  return inTurn(`payments of ${userid}`, () => {
    stays();
    return work();
  });
}

/** Records a payment that belongs to no invoice yet. */
export const recordPayment = (record: ReturnType<typeof paymentRecorder>, ...recording: Recording) =>
  inTurnOf(recording[0], () => record(...recording));

/**
 * Records a payment and settles its invoice with it. Fails only while nothing is recorded; gives why it could not be
 * applied, or nothing when it was.
 */
export const recordInvoicePayment = (
  record: ReturnType<typeof paymentRecorder>,
  ...[payment, again, check]: Recording
): Promise<unknown> =>
  inTurnOf(payment, async () => {
    const current = whileCurrent();
    const attempt = await record(payment, again, check);
    if (!current()) return new AccountLeft();
    if (attempt.id === undefined) return new Refused('');
    const now = await firstRead(listPayments({ customerId: payment.userid })).catch((failure: Error) => failure);
    if (now instanceof Error) return now;
    return isPaidBy(now, attempt) ? new Refused('The record already exists') : apply(attempt.id, payment.userid);
  });

/**
 * Whether a colleague has paid the invoice at the same moment: neither saw the other's payment before. Of two that wait,
 * only the first is applied.
 */
const isPaidBy = (now: readonly PaymentRecord[], { payment, before, due = Infinity, id = 0 }: Attempt) =>
  now.some(
    (one) =>
      one.id !== id &&
      (one.id < id || one.status !== PENDING) &&
      stands(one) &&
      numbers(one.invoices) === numbers(payment.invoices) &&
      !before.some((earlier) => isSame(earlier, one)) &&
      (isLike(one, payment) || payment.amount + (one.amount ?? 0) > due + 1),
  );

async function apply(id: number, userid: number): Promise<unknown> {
  try {
    await applyPayment(id);
  } catch (failure) {
    const look = waitingPayments(userid);
    // A server that refuses does answer, be it slowly, and a colleague may have applied it.
    const waiting = await (gotNoAnswer(failure) ? soon(look) : firstRead(look).catch(unread));
    if (!waiting) return gotNoAnswer(failure) ? new Refused(MAY_BE_DONE) : failure;
    // If it no longer waits, only the answer was lost, or it was asked for twice.
    return waiting.some((one) => one.id === id) ? failure : undefined;
  }
}
