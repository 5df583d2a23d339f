import { createContext, use, useEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { useAuth } from '@/core/session';

import { FleetStore, type FleetState } from './fleet_store';

export interface Fleet extends FleetState {
  /** Chooses a group; nothing chooses every vehicle. */
  setSelectedGroupId(id?: number | null): void;
  refresh(): Promise<void>;
  getVehicle(vindex: number): FleetState['vehicles'][number] | undefined;
  refreshGeozones(): Promise<void>;
  refreshWaypoints(): Promise<void>;
  /** The newest positions, ahead of the lists that screens are drawn from. */
  allVehiclesRef: { readonly current: FleetState['vehicles'] };
  vehiclesRef: { readonly current: FleetState['vehicles'] };
}

const FleetContext = createContext<Fleet | undefined>(undefined);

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
  const state = useSyncExternalStore(store.subscribe, store.getState);

  const fleet: Fleet = {
    ...state,
    setSelectedGroupId: store.setSelectedGroupId,
    refresh: store.refresh,
    getVehicle: store.getVehicle,
    refreshGeozones: store.refreshGeozones,
    refreshWaypoints: store.refreshWaypoints,
    allVehiclesRef: store.allVehicles,
    vehiclesRef: store.vehicles,
  };
  return <FleetContext value={fleet}>{children}</FleetContext>;
}

export function useVehicles(): Fleet {
  const fleet = use(FleetContext);
  if (!fleet) throw new Error('useVehicles must be used within VehicleProvider');
  return fleet;
}
