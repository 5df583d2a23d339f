import { createStore } from '@/core/state/store';

/** Whether the signed-in account is a guard's: "idle" before anybody asked, "checking" while the server is asked. */
export type GuardStatus = 'idle' | 'checking' | 'guard' | 'not_guard';

/** Stands apart from the guard engine, so that the choice of the tabs does not load it. */
export const guardStatus = createStore<GuardStatus>('idle');
