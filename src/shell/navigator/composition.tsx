/** What the signed-in part takes from the areas beside their screens: its providers and the choice of its first page. */
import { useEffect, type ReactNode } from 'react';

import { tokenStorage } from '@/core/server/credentials';
import { useVehicles, VehicleProvider } from '@/fleet/shared/vehicle_provider';
import { guardKeyOf } from '@/guard/shared/guard_key';
import { guardStatus } from '@/guard/status';
import { storage } from '@/platform/storage';

import { FleetSize, loadUserMode, rememberFleet } from '../home/user_mode';

export { MainTabsSwitch, PatrovaApp } from '@/guard/entry';

/** What every signed-in screen stands in. */
export function SignedIn({ children }: { children: ReactNode }) {
  useEffect(() => void loadUserMode(), []);
  return (
    <VehicleProvider>
      <CountVehicles>{children}</CountVehicles>
    </VehicleProvider>
  );
}

function CountVehicles({ children }: { children: ReactNode }) {
  const { vehicleCount, lastFetchAt, groups } = useVehicles('vehicleCount', 'lastFetchAt', 'groups');
  // A fleet that could not be read isn't known to be empty.
  const vehicles = vehicleCount.total || lastFetchAt ? vehicleCount.total : undefined;
  // The groups come well before the vehicles themselves. One may be in several.
  const atLeast = vehicles ?? (groups.some(({ total }) => total > 0) ? 1 : undefined);
  useEffect(() => {
    if (atLeast !== undefined) rememberFleet(atLeast);
  }, [atLeast]);
  return <FleetSize value={vehicles}>{children}</FleetSize>;
}

/** The account and sub-user last known to be no guard. */
const NO_GUARD_KEY = 'torvane_no_guard';

/** At a start: whoever was no guard the last time sees the fleet's tabs before the engine has been loaded. */
export async function recallGuard() {
  const stored = [storage.get(NO_GUARD_KEY), tokenStorage.getAccId(), tokenStorage.getSubId()] as const;
  const [known, accid = 0, subid = 0] = await Promise.all(stored).catch(() => []);
  if (known && known === guardKeyOf({ accid, subid }) && guardStatus.get() === 'idle') guardStatus.set('not_guard');
}

/** Runs the guard engine for an account and sub-user; what it finds is remembered until the function given is called. */
export function runGuard(accountKey: string) {
  import('@/guard/engine/engine').then(
    ({ startGuard }) => startGuard(accountKey),
    // Without the engine nobody can be on patrol; the fleet must not wait for it.
    () => guardStatus.set('not_guard'),
  );
  return guardStatus.subscribe(() => {
    const status = guardStatus.get();
    if (status === 'not_guard') storage.set(NO_GUARD_KEY, accountKey).catch(() => {});
    if (status === 'guard') storage.remove(NO_GUARD_KEY).catch(() => {});
  });
}

/** Ends the guard engine when nobody is signed in any more. */
export function endGuard() {
  import('@/guard/engine/engine').then(
    ({ resetGuard }) => resetGuard(),
    () => guardStatus.set('idle'),
  );
}

/** Runs the guard engine on made-up patrols, for whoever wants to see them. */
export async function showGuardDemo(accountKey: string) {
  const { setDemoMode } = await import('@/guard/engine/engine');
  await setDemoMode(true, accountKey);
}
