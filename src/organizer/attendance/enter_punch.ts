import { gotNoAnswer } from '@/core/server/replies';
import { firstRead, soon } from '@/core/state/soon';
import { msSince } from '@/core/time/since';

import { listPunchesOf, savePunch } from '../api/attendance';

type Punch = Parameters<typeof savePunch>[0];

/** Who enters the same again within ten minutes tries again. Later it is another coming or going, which must count. */
const SAME_TRY = 10 * 60_000;

interface Try {
  punch: Punch;
  at: number;
}

/**
 * Gives what enters punches. Where one got no answer it is looked for, and again before the same one is tried anew. Who has
 * gone since then, and comes now, is not trying again.
 */
export function punchEntry() {
  let unanswered: Try[] = [];
  return async function enter(punch: Punch) {
    const now = Date.now();
    const isHis = (one: Try) => one.punch.worker_id === punch.worker_id;
    const isAlike = (one: Try) => isHis(one) && one.punch.io_type === punch.io_type;
    const earlier = unanswered.filter((one) => isAlike(one) && msSince(one.at) < SAME_TRY);
    const found = await Promise.all(earlier.map((one) => firstRead(isThere(one.punch))));
    if (!found.includes(true)) {
      await savePunch(punch).catch(async (failure: unknown) => {
        if (!gotNoAnswer(failure)) throw failure;
        if (await soon(isThere(punch))) return;
        unanswered = [...unanswered.filter((one) => !isHis(one) || isAlike(one)), { punch, at: now }];
        throw failure;
      });
    }
    unanswered = unanswered.filter((one) => !isHis(one));
  };
}

async function isThere({ worker_id, io_type, punch_date, punch_hour }: Punch) {
  const punches = await listPunchesOf(worker_id, punch_date);
  return punches.some(
    (one) => one.worker_id === worker_id && one.io_type === io_type && one.punch_time === `${punch_date} ${punch_hour}`,
  );
}
