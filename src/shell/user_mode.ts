import { createContext, use } from 'react';

import { createStore, useStore } from '@/core/store';
import { storage } from '@/platform/storage';

export type UserMode = 'public' | 'pro';
/** "auto" is "pro" for an account that has vehicles. */
export type UserModePreference = UserMode | 'auto';

/** One for the device, whoever signs in. */
const KEY = 'user_mode_preference';

const preferences = createStore<{ preference: UserModePreference; loaded: boolean }>({
  preference: 'auto',
  loaded: false,
});

let reading: Promise<void> | undefined;

/** Reads the stored preference once in a run; a failure leaves "auto". A choice made meanwhile stays. */
export function loadUserMode() {
  reading ??= storage.get(KEY).then(
    (stored) => {
      if (preferences.get().loaded) return;
      preferences.set({ preference: stored === 'public' || stored === 'pro' ? stored : 'auto', loaded: true });
    },
    () => {},
  );
  return reading;
}

function setPreference(preference: UserModePreference) {
  preferences.set({ preference, loaded: true });
  storage.set(KEY, preference).catch(() => {});
}

/** How many vehicles the signed-in account has; 0 until they are loaded. */
export const FleetSize = createContext(0);

/** The mode that decides which tabs and shortcuts there are; every reader sees the same. */
export function useUserMode() {
  const { preference, loaded } = useStore(preferences);
  const automatic = use(FleetSize) > 0 ? 'pro' : 'public';
  const effectiveMode: UserMode = preference === 'auto' ? automatic : preference;
  return { preference, effectiveMode, setPreference, loaded };
}
