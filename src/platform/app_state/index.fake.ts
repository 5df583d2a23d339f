/*
 * Holds an application state that a test changes by hand.
 */
import type { ApplicationState, AppStateName } from './types';

const listeners = new Set<(state: AppStateName) => void>();
let state: AppStateName = 'active';

export const appState: ApplicationState & { change(to: AppStateName): void; reset(): void } = {
  current: () => state,
  subscribe(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  change(to) {
    // Stored before the listeners run, so that current() already agrees with what they are told.
    state = to;
    listeners.forEach((listener) => listener(to));
  },
  // Forgets the listeners without telling them.
  reset() {
    listeners.clear();
    state = 'active';
  },
};
