import { useState } from 'react';

import { Refused } from '@/core/server/replies';
import { useLoad } from '@/core/state/load';
import { useWrite, type WriteOptions } from '@/core/state/write';
import { lcaCommand, type CarLockStatus, type CarLockTask } from '@/fleet/api/commands';
import { parseTagCamera } from '@/fleet/shared/vehicle_tag';

interface Options {
  /** What the user is told when the unit says nothing, and when the server cannot be reached. */
  silent: string;
  unreachable: string;
  /** One task at a time. */
  alone?: boolean;
}

/** The car alarm of a vehicle, null for one that has none: its last state, and its tasks. */
export function useCarLock(vindex: number | null, tag: string, { silent, unreachable, alone }: Options) {
  const first = useLoad(vindex, () => lcaCommand(vindex ?? 0, 'status'));
  const [latest, setLatest] = useState<CarLockStatus>();
  const { write, running } = useWrite({ parallel: !alone });

  const give = async (task: CarLockTask) => {
    const answer = await lcaCommand(vindex ?? 0, task);
    if (!answer) throw new Refused(silent);
    return answer;
  };
  return {
    status: latest ?? first.data ?? undefined,
    loading: first.loading,
    running,
    perform: (task: CarLockTask, dialogs: Pick<WriteOptions<unknown>, 'ask' | 'tell'>) =>
      write(() => give(task), {
        ...dialogs,
        key: task,
        about: parseTagCamera(tag).label,
        refused: 'The command failed',
        unreachable,
        done: setLatest,
      }),
  };
}
