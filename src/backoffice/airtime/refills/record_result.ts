import { gotNoAnswer, Refused } from '@/core/server/replies';
import { registerCache } from '@/core/state/caches';
import { soon } from '@/core/state/soon';

import {
  commitRefills,
  listRefills,
  REFILL_STATUS,
  type AirtimeRefill,
  type RefillResult,
} from '../../api/airtime/refills';
import { isDone } from './queue';

/** For who records a result and gets no answer. */
export const RECORD_AGAIN = 'The server did not answer. Record it again: the carrier balance changes only once.';
const UNDER_WAY = 'The server may still be recording it. Try again in two minutes.';
const OTHERWISE = 'Another result has been recorded meanwhile. See how it stands before recording this one.';

/** Whoever has waited that long gave up himself, and the server may still carry it out. */
const GIVEN_UP = 25_000;
const LATEST = 120_000;

interface Attempt {
  /** As it stood before. */
  refill: AirtimeRefill;
  /** Until then it may still be carried out. */
  until: number;
}

/** By refill, the last attempt that failed. It outlives its form: whoever has closed that one opens the next. */
const attempts = new Map<number, Attempt>();
registerCache(() => attempts.clear());

/**
 * Records what came of one customer's refills, once for each. The server takes a success from the carrier's balance as
 * often as it is told: where an answer was lost, the queue says whether it had arrived, and only what hadn't is sent
 * again.
 */
export async function recordResult(customer: number, refills: readonly AirtimeRefill[], result: RefillResult) {
  const open = await notArrived(customer, refills, result);
  if (!open.length) return;
  const begun = Date.now();
  try {
    await commitRefills(
      open.map(({ id }) => id),
      result,
    );
    for (const { id } of open) attempts.delete(id);
  } catch (failure) {
    const isLost = gotNoAnswer(failure);
    const until = isLost && Date.now() - begun > GIVEN_UP ? Date.now() + LATEST : 0;
    for (const refill of open) attempts.set(refill.id, { refill, until });
    const left = isLost ? await soon(notArrived(customer, open, result)) : open;
    if (left?.length !== 0) throw failure;
  }
}

/** Those that are still to be sent. A refused attempt is looked up too: a part of it may have been carried out. */
async function notArrived(customer: number, refills: readonly AirtimeRefill[], { success }: RefillResult) {
  if (!refills.some(({ id }) => attempts.has(id))) return refills;
  const queue = new Map((await listRefills(customer)).map((refill) => [refill.id, refill]));
  return refills.filter(({ id }) => {
    const attempt = attempts.get(id);
    const stands = queue.get(id);
    if (!attempt) return true;
    if (!stands || (success ? isDone(stands) : hasFailedSince(stands, attempt.refill))) return false;
    if (stands.status !== attempt.refill.status) {
      attempts.set(id, { refill: stands, until: 0 });
      throw new Refused(OTHERWISE);
    }
    if (Date.now() < attempt.until) throw new Refused(UNDER_WAY);
    return true;
  });
}

/** One that had failed already may fail again. */
const hasFailedSince = (now: AirtimeRefill, before: AirtimeRefill) =>
  now.status === REFILL_STATUS.FAILED &&
  (now.status !== before.status || now.retry !== before.retry || now.sms !== before.sms);
