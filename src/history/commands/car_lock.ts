import { useState } from 'react';

import { inWords, Refused } from '@/core/server/replies';
import { useLoad } from '@/core/state/current';
import { useRunning } from '@/core/state/running';
import { lcaCommand, type CarLockStatus, type CarLockTask } from '@/fleet/api/commands';

interface Options {
  /** What the user is told when the unit says nothing, and when the server cannot be reached. */
  silent: string;
  unreachable: string;
  /** One task at a time. */
  alone?: boolean;
}

/** The car alarm of a vehicle, null for one that has none: its last state, and its tasks. */
export function useCarLock(vindex: number | null, { silent, unreachable, alone }: Options) {
  const first = useLoad(vindex, () => lcaCommand(vindex ?? 0, 'status'));
  const [latest, setLatest] = useState<CarLockStatus>();
  const { running, run } = useRunning<CarLockTask>(alone);

  /** Undefined once the unit has answered, else what the user is told. */
  const give = async (task: CarLockTask) => {
    try {
      const answer = await lcaCommand(vindex ?? 0, task);
      if (!answer) return silent;
      setLatest(answer);
    } catch (error) {
      return error instanceof Refused ? inWords(error.message, 'The command failed') : unreachable;
    }
  };
  return {
    status: latest ?? first.data ?? undefined,
    loading: first.loading,
    running,
    perform: (task: CarLockTask, onEnd: (problem?: string) => void) => run(task, async () => onEnd(await give(task))),
  };
}
