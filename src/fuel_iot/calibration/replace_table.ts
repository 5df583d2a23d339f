import { gotNoAnswer } from '@/core/server/replies';
import { isSame } from '@/core/state/likeness';
import { readAgain } from '@/core/state/record_writes';
import { soon } from '@/core/state/soon';

import { listCalibration, type CalibrationPoint } from '../api/calibration';

interface Replacement {
  tank: number;
  /** The points that the user has agreed to lose. */
  shown: readonly CalibrationPoint[] | undefined;
  /** Asks once more, about those that are there now. */
  askAgain: (now: readonly CalibrationPoint[]) => Promise<void>;
  replace: () => Promise<unknown>;
  /** How many points the new table has. */
  size: number;
}

/** Puts another table in the place of a tank's. A lost answer is no failure if the new one then is there. */
export async function replaceTable({ tank, shown, askAgain, replace, size }: Replacement) {
  const read = () => listCalibration(tank);
  const now = await readAgain(read);
  if (shown && !isSame(now, shown)) await askAgain(now);
  try {
    await replace();
  } catch (failure) {
    const found = gotNoAnswer(failure) ? await soon(read()) : undefined;
    if (found?.length !== size || isSame(found, now)) throw failure;
  }
}
