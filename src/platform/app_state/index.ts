/*
 * Reports the application's state from React Native, reduced to three names for both the current
 * value and the changes.
 */
import { AppState, type AppStateStatus } from 'react-native';

import type { ApplicationState, AppStateName } from './types';

/**
 * React Native also knows "unknown" and "extension"; both become "inactive".
 */
function name(status: AppStateStatus): AppStateName {
  return status === 'active' || status === 'background' ? status : 'inactive';
}

export const appState: ApplicationState = {
  current: () => name(AppState.currentState),
  subscribe(listener) {
    const subscription = AppState.addEventListener('change', (status) => listener(name(status)));
    return () => subscription.remove();
  },
};
