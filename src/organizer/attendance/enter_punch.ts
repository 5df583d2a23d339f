import { gotNoAnswer } from '@/core/server/replies';
import { firstRead, soon } from '@/core/state/soon';

import { listAttendance, savePunch } from '../api/attendance';

type Punch = Parameters<typeof savePunch>[0];

/** Gives what enters punches. Where one got no answer it is looked for, and again before the same one is tried anew. */
export function punchEntry() {
  let unanswered: Punch | undefined;
  return async function enter(punch: Punch) {
    const isAgain = unanswered?.worker_id === punch.worker_id && unanswered.io_type === punch.io_type;
    const isEntered = unanswered && isAgain && (await firstRead(isThere(unanswered)));
    unanswered = punch;
    if (!isEntered) {
      await savePunch(punch).catch(async (failure: unknown) => {
        if (!gotNoAnswer(failure) || !(await soon(isThere(punch)))) throw failure;
      });
    }
    unanswered = undefined;
  };
}

async function isThere({ worker_id, io_type, punch_date, punch_hour }: Punch) {
  const punches = await listAttendance(punch_date, punch_date);
  return punches.some(
    (one) => one.worker_id === worker_id && one.io_type === io_type && one.punch_time === `${punch_date} ${punch_hour}`,
  );
}
