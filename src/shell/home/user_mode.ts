import { createContext, use } from 'react';

import { createStore, useStore } from '@/core/state/store';
import { storage } from '@/platform/storage';

export type UserMode = 'public' | 'pro';
/** "auto" is "pro" for an account that has vehicles. */
export type UserModePreference = UserMode | 'auto';

/** One for the device, whoever signs in. */
const KEY = 'user_mode_preference';
const AUTOMATIC_KEY = 'torvane_user_mode_automatic';

interface Modes {
  preference: UserModePreference;
  loaded: boolean;
  /** What "auto" came to when vehicles were last counted. It holds until they are counted again. */
  automatic: UserMode | undefined;
}

const modes = createStore<Modes>({ preference: 'auto', loaded: false, automatic: undefined });

let reading: Promise<void> | undefined;

/** Reads what is stored once in a run; a failure leaves "auto". What was chosen or counted meanwhile stays. */
export function loadUserMode() {
  reading ??= Promise.all([storage.get(KEY), storage.get(AUTOMATIC_KEY)]).then(
    ([stored, automatic]) => {
      const now = modes.get();
      modes.set({
        preference: now.loaded ? now.preference : isMode(stored) ? stored : 'auto',
        loaded: true,
        automatic: now.automatic ?? (isMode(automatic) ? automatic : undefined),
      });
    },
    () => {},
  );
  return reading;
}

const isMode = (stored: string | null) => stored === 'public' || stored === 'pro';

function setPreference(preference: UserModePreference) {
  modes.set({ ...modes.get(), preference, loaded: true });
  storage.set(KEY, preference).catch(() => {});
}

const modeFor = (vehicles: number): UserMode => (vehicles > 0 ? 'pro' : 'public');

/** Keeps the tabs as they are through the next start and the next change of account, until that fleet is there. */
export function rememberFleet(vehicles: number) {
  const automatic = modeFor(vehicles);
  if (automatic === modes.get().automatic) return;
  modes.set({ ...modes.get(), automatic });
  storage.set(AUTOMATIC_KEY, automatic).catch(() => {});
}

/** How many vehicles the signed-in account has; undefined until they are loaded. */
export const FleetSize = createContext<number | undefined>(0);

/** The mode that decides which tabs and shortcuts there are; every reader sees the same. */
export function useUserMode() {
  const { preference, loaded, automatic } = useStore(modes);
  const vehicles = use(FleetSize);
  const fitting = vehicles === undefined ? automatic : modeFor(vehicles);
  const known = preference === 'auto' ? fitting : preference;
  // Before the first count of a fleet, where nobody has chosen, the mode is a guess.
  return { preference, effectiveMode: known ?? ('public' as const), isKnown: Boolean(known), setPreference, loaded };
}
