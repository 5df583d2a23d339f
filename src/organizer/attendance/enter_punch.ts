import { gotNoAnswer } from '@/core/server/replies';
import { firstRead, soon } from '@/core/state/soon';

import { listAttendance, savePunch } from '../api/attendance';

type Punch = Parameters<typeof savePunch>[0];

/** Who enters the same again within ten minutes tries again. Later it is another coming or going, which must count. */
const SAME_TRY = 10 * 60_000;

/** Gives what enters punches. Where one got no answer it is looked for, and again before the same one is tried anew. */
export function punchEntry() {
  let unanswered: { punch: Punch; tried: number }[] = [];
  return async function enter(punch: Punch) {
    const tried = Date.now();
    const isEarlier = (one: (typeof unanswered)[number]) =>
      one.punch.worker_id === punch.worker_id && one.punch.io_type === punch.io_type && tried - one.tried < SAME_TRY;
    const earlier = await Promise.all(unanswered.filter(isEarlier).map((one) => firstRead(isThere(one.punch))));
    if (!earlier.includes(true)) {
      await savePunch(punch).catch(async (failure: unknown) => {
        if (gotNoAnswer(failure) && (await soon(isThere(punch)))) return;
        if (gotNoAnswer(failure)) unanswered.push({ punch, tried });
        throw failure;
      });
    }
    unanswered = unanswered.filter((one) => !isEarlier(one));
  };
}

async function isThere({ worker_id, io_type, punch_date, punch_hour }: Punch) {
  const punches = await listAttendance(punch_date, punch_date, worker_id);
  return punches.some(
    (one) => one.worker_id === worker_id && one.io_type === io_type && one.punch_time === `${punch_date} ${punch_hour}`,
  );
}
