import { gotNoAnswer } from '@/core/server/replies';
import { readAgain } from '@/core/state/record_writes';
import { soon } from '@/core/state/soon';

import { listInstances, simCreate } from '../../api/accessories';

type Wanted = Parameters<typeof simCreate>[0];

/** Gives what makes one simulated accessory, however often that is tried, and tells its key. Make it when the form opens. */
export function simulator() {
  /** What the vehicle had before the first try. */
  let before: readonly string[] | undefined;

  return async (wanted: Wanted): Promise<string> => {
    const list = () => listInstances({ vindex: wanted.vindex });
    const arrived = async () =>
      (await list()).find(
        ({ key, model, deviceid, label }) =>
          !before?.includes(key) && model === wanted.model && deviceid === wanted.deviceid && label === wanted.label,
      )?.key;
    const earlier = before && (await readAgain(async () => (await arrived()) ?? ''));
    if (earlier) return earlier;
    before ??= (await readAgain(list)).map(({ key }) => key);
    try {
      return (await simCreate(wanted)).msg;
    } catch (failure) {
      const made = gotNoAnswer(failure) ? await soon(arrived()) : undefined;
      if (!made) throw failure;
      return made;
    }
  };
}
