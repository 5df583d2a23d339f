import { gotNoAnswer, Refused } from '@/core/server/replies';
import { registerCache } from '@/core/state/caches';
import { whileCurrent } from '@/core/state/current';
import type { Known } from '@/core/state/effects';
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
const UNDER_WAY = 'The server did not answer, and may still be recording it. Try again in two minutes.';
const OTHERWISE = 'A success has been recorded meanwhile. See how it stands before recording a failure.';

/** The longer a request was out in vain, the longer the server may still take for it: so many times as long. */
const LONGER = 4;
/** What breaks off so soon did not get far, or is over before anybody can press again. */
const AT_ONCE = 1000;

/**
 * By refill, until when a request that got no answer may still be carried out. It outlives its form: whoever has closed
 * that one opens the next.
 */
const unanswered = new Map<number, number>();
registerCache(() => unanswered.clear());

/**
 * Records what came of one customer's refills. The server takes a success from the carrier's balance as often as it is
 * told. So the queue is asked first, and only what is not recorded yet is sent: an answer may have been lost, or a
 * colleague been quicker.
 */
export async function recordResult(
  customer: number,
  refills: readonly AirtimeRefill[],
  result: RefillResult,
  known: Known,
) {
  const current = whileCurrent();
  const open = await notRecorded(customer, refills, result);
  if (!open.length || !current()) return;
  const ids = open.map(({ id }) => id);
  if (ids.some(isUnderWay)) throw new Refused(UNDER_WAY);
  const begun = Date.now();
  try {
    await commitRefills(ids, result, known);
  } catch (failure) {
    if (!gotNoAnswer(failure)) throw failure;
    const until = Date.now() + LONGER * (Date.now() - begun - AT_ONCE);
    for (const id of ids) unanswered.set(id, until);
    const left = await soon(notRecorded(customer, open, result));
    if (left?.length === 0) return;
    throw ids.some(isUnderWay) ? new Refused(UNDER_WAY) : failure;
  }
}

const isUnderWay = (id: number) => Date.now() < (unanswered.get(id) ?? 0);

async function notRecorded(customer: number, refills: readonly AirtimeRefill[], { success }: RefillResult) {
  const queue = new Map((await listRefills(customer)).map((refill) => [refill.id, refill]));
  return refills.filter((seen) => {
    const now = queue.get(seen.id);
    // Of one that has left the queue the server says so itself, unless it left with what was sent before.
    if (!now) return !unanswered.has(seen.id);
    if (success) return !isDone(now);
    if (isDone(now) && !isDone(seen)) throw new Refused(OTHERWISE);
    return !hasFailedSince(now, seen);
  });
}

/** One that had failed already may fail again. */
const hasFailedSince = (now: AirtimeRefill, seen: AirtimeRefill) =>
  now.status === REFILL_STATUS.FAILED &&
  (now.status !== seen.status || now.retry !== seen.retry || now.sms !== seen.sms);
