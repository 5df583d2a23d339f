import { createContext, use, useEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { useInView } from '@/core/navigation/in_view';
import { useAuth } from '@/core/session/session';

import type { Fleet } from '../live/fleet_state';
import { FleetStore } from '../live/fleet_store';

export const FleetContext = createContext<FleetStore | undefined>(undefined);

/** Holds the signed-in account's fleet for every screen below it. */
export function VehicleProvider({ children }: { children: ReactNode }) {
  const { user } = useAuth();
  const accountId = user?.accid ?? 0;
  const subId = user?.subid ?? 0;
  const key = `${accountId}:${subId}`;
  const [held, setHeld] = useState(() => ({ key, store: new FleetStore(accountId, subId) }));
  // Another account begins with a store of its own in this very drawing: nothing of the former one shows.
  if (held.key !== key) setHeld({ key, store: new FleetStore(accountId, subId) });
  const { store } = held;

  useEffect(() => store.start(), [store]);
  return <FleetContext value={store}>{children}</FleetContext>;
}

/**
 * The live fleet. `useVehicles('groups', 'refresh')` gives these parts, and draws again only when one of them changes;
 * without names it gives all of it, which changes every two seconds. Screens out of view are not drawn at all.
 */
export function useVehicles<Part extends keyof Fleet = keyof Fleet>(...parts: Part[]): Pick<Fleet, Part> {
  const store = use(FleetContext);
  if (!store) throw new Error('useVehicles must be used within VehicleProvider');
  return useSyncExternalStore(useInView() ? store.subscribe : atRest, latestOf(store, parts));
}

/** One vehicle as the live list has it; undefined while that doesn't, and without a `vindex`. */
export function useListedVehicle(vindex?: number) {
  const store = use(FleetContext);
  return useSyncExternalStore(store?.subscribe ?? atRest, () =>
    vindex === undefined ? undefined : store?.getState().getVehicle(vindex),
  );
}

const atRest = () => () => {};

/** Gives the same fleet for as long as none of the parts is another one. */
function latestOf({ getState }: FleetStore, parts: readonly (keyof Fleet)[]) {
  let latest = getState();
  return () => {
    const now = getState();
    if (!parts.length || parts.some((part) => now[part] !== latest[part])) latest = now;
    return latest;
  };
}
