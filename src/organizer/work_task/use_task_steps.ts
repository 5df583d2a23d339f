import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { useWrite, type Agree, type WriteOptions } from '@/core/state/write';

import type { OrganizerTaskDetail } from '../api/work_tasks';

type LoadedTask = Loaded<OrganizerTaskDetail | null>;

interface StepOptions extends WriteOptions<unknown> {
  /** Shows the outcome at once; the server's own word follows. */
  change?: (task: OrganizerTaskDetail) => Partial<OrganizerTaskDetail>;
}

export interface TaskSteps {
  /** `key` names what is under way. */
  step: (key: string, send: (agree: Agree) => Promise<unknown>, options?: StepOptions) => void;
  isBusy: (key: string) => boolean;
}

/** Whatever is done to a task, the server decides what it changes: so the task is read again after each step. */
export function useTaskSteps(task: LoadedTask): TaskSteps {
  const t = useT();
  // Several lines of a checklist are ticked faster than a slow network answers.
  const { write, running } = useWrite({ parallel: true });
  const [ended, setEnded] = useState<readonly string[]>([]);
  if (ended.length && !task.reading) setEnded([]);
  return {
    step: (key, send, { change, ...more } = {}) =>
      write(send, {
        key,
        title: t('Tasks'),
        refused: 'Failed',
        ...more,
        done: (result) => {
          if (change) task.change((now) => now && { ...now, ...change(now) });
          more.done?.(result);
        },
        ended: () => {
          setEnded((keys) => [...keys, key]);
          task.reloadQuietly();
        },
      }),
    // Until the new state is there, a button would offer the same step again.
    isBusy: (key) => running.includes(key) || ended.includes(key),
  };
}
