import type { RunState } from '../api/records';

/** Texts for `t`. */
export const RUN_STATE_LABEL: Readonly<Record<RunState, string>> = {
  IN_PROGRESS: 'In progress',
  COMPLETED: 'Completed',
  ABANDONED: 'Abandoned',
};
