/**
 * What the root takes from the areas beside their screens: providers, connectors and the first page of the signed-in
 * stack. Whatever can come a moment later is loaded after the first picture.
 */
import { useEffect, useState, type ComponentType, type ReactNode } from 'react';

import { useVehicles, VehicleProvider } from '@/fleet/vehicle_provider';
import { guardStatus } from '@/guard/status';

import { FleetSize, loadUserMode, rememberFleet } from './user_mode';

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
  const { vehicleCount, loading } = useVehicles('vehicleCount', 'loading');
  const vehicles = vehicleCount.total || !loading ? vehicleCount.total : undefined;
  useEffect(() => {
    if (vehicles !== undefined) rememberFleet(vehicles);
  }, [vehicles]);
  return <FleetSize value={vehicles}>{children}</FleetSize>;
}

export const ChatProvider = later(() => import('@/messaging/chat_provider').then((module) => module.ChatProvider));
export const CallOverlay = later(() => import('@/messaging/call_overlay').then((module) => module.CallOverlay));
export const UpdatePrompt = later(() => import('./updater/update_modal').then((module) => module.UpdateModal));

let isGuardLoaded = false;

/** Runs the guard engine for an account and sub-user, or ends it when nobody is signed in. */
export function runGuard(accountKey: string | undefined) {
  // What never ran needs no end, and the sign-in page no engine.
  if (!accountKey && !isGuardLoaded) return;
  isGuardLoaded = true;
  import('@/guard/store').then(
    ({ startGuard, resetGuard }) => (accountKey ? startGuard(accountKey) : resetGuard()),
    // Without the engine nobody can be on patrol; the fleet must not wait for it.
    () => guardStatus.set(accountKey ? 'not_guard' : 'idle'),
  );
}

/** Runs the guard engine on made-up patrols, for whoever wants to see them. */
export async function showGuardDemo(accountKey: string) {
  const { setDemoMode } = await import('@/guard/store');
  await setDemoMode(true, accountKey);
}

/** Leaves the first seconds to what is seen then. */
const LATER = 1500;

/** A part that draws nothing at first anyway; on a bad network it is asked for until it comes. */
function later(load: () => Promise<ComponentType>) {
  return function Later() {
    const [part, setPart] = useState<{ Part: ComponentType }>();
    useEffect(() => {
      let wanted = true;
      const fetch = () =>
        load().then(
          (Part) => wanted && setPart({ Part }),
          () => {
            if (wanted) timer = setTimeout(fetch, 10_000);
          },
        );
      let timer = setTimeout(fetch, LATER);
      return () => {
        wanted = false;
        clearTimeout(timer);
      };
    }, []);
    return part ? <part.Part /> : null;
  };
}
