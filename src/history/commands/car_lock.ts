import { useState } from 'react';

import { useLoad } from '@/core/current';
import { lcaCommand, type CarLockStatus, type CarLockTask } from '@/fleet/api/commands';

import { useRunning } from './running';

/** Why a task gave no state: the unit said nothing, or the server could not be reached. */
export type NoState = 'silent' | 'unreachable';

/** The car alarm of a vehicle, null for one that has none: its last state, and its tasks. */
export function useCarLock(vindex: number | null, alone?: boolean) {
  const first = useLoad(vindex, () => lcaCommand(vindex ?? 0, 'status'));
  const [latest, setLatest] = useState<CarLockStatus>();
  const { running, run } = useRunning<CarLockTask>(alone);
  return {
    status: latest ?? first.data ?? undefined,
    loading: first.loading,
    running,
    /** `onEnd` learns what went wrong, if anything did. */
    perform: (task: CarLockTask, onEnd: (problem?: NoState) => void) =>
      run(task, async () => {
        const answer = await lcaCommand(vindex ?? 0, task).catch(() => undefined);
        if (answer) setLatest(answer);
        onEnd(answer ? undefined : answer === null ? 'silent' : 'unreachable');
      }),
  };
}
