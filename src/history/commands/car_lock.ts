import { useState } from 'react';

import { useT } from '@/core/i18n';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { useLoad } from '@/core/state/load';
import { soon } from '@/core/state/soon';
import { useWrite, type WriteOptions } from '@/core/state/write';
import { lcaCommand, type CarLockStatus, type CarLockTask } from '@/fleet/api/commands';
import { useStopping } from '@/fleet/shared/command_question';
import { parseTagCamera } from '@/fleet/shared/vehicle_tag';

interface Options {
  /** What the user is told when the unit says nothing. */
  silent: string;
  /** One task at a time. */
  alone?: boolean;
}

/** The car alarm of a vehicle, null for one that has none: its last state, and its tasks. */
export function useCarLock(vindex: number | null, tag: string, { silent, alone }: Options) {
  const t = useT();
  const first = useLoad<CarLockStatus | null>(
    vindex,
    // A unit that says nothing has not changed its last state.
    async (shown) => (await lcaCommand(vindex ?? 0, 'status')) ?? shown ?? null,
  );
  /** Shows as long as the first state could not be read. */
  const [answered, setAnswered] = useState<CarLockStatus>();
  const take = (status: CarLockStatus) => {
    first.change(() => status);
    setAnswered(status);
  };
  const { write, running } = useWrite({ parallel: !alone });
  const stopping = useStopping(vindex ?? 0, tag);

  const give = async (task: CarLockTask) => {
    try {
      const answer = await lcaCommand(vindex ?? 0, task);
      if (answer) return answer;
    } catch (failure) {
      // What became of it shows in the unit's state.
      const state = gotNoAnswer(failure) && task !== 'status' && (await soon(lcaCommand(vindex ?? 0, 'status')));
      if (state) take(state);
      throw failure;
    }
    throw new Refused(silent);
  };
  return {
    status: first.data ?? answered,
    loading: first.loading,
    running,
    perform: (task: CarLockTask, dialogs: Pick<WriteOptions<unknown>, 'ask' | 'tell'>) =>
      write(task === 'kill' ? stopping(t('Kill the engine?'), () => give(task)) : () => give(task), {
        ...dialogs,
        key: task,
        about: parseTagCamera(tag).label,
        refused: 'The command failed',
        unreachable: task === 'status' ? 'Cannot contact server.' : undefined,
        done: take,
      }),
  };
}
