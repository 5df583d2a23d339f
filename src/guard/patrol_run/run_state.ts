import type { TextKey } from '@/core/i18n';

import type { RunState } from '../api/records';

/** Texts for `t`. */
export const RUN_STATE_LABEL: Readonly<Record<RunState, TextKey>> = {
  IN_PROGRESS: 'In progress',
  COMPLETED: 'Completed',
  ABANDONED: 'Abandoned',
};
