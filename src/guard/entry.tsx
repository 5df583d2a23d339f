import { useEffect, useState, type ComponentType } from 'react';

import { useStore } from '@/core/state/store';
import { FullWindowSpinner } from '@/kit/pages/full_window_spinner';
import { lazyScreen } from '@/kit/pages/lazy_screen';

import { guardStatus, type GuardStatus } from './status';

const GuardTabs = lazyScreen({ load: () => import('./tabs').then((module) => module.GuardTabNavigator) });
const Blocked = lazyScreen({ load: () => import('./blocked_screen').then((module) => module.BlockedScreen) });

/** The first page of the fleet build: the guard's tabs for a guard, `FleetTabs` for everybody else. */
export function MainTabsSwitch({ FleetTabs }: { FleetTabs: ComponentType }) {
  const status = useStore(guardStatus);
  const waitIsOver = useWait(status === 'checking' && status, 5000);
  // Whoever sees the fleet keeps it while the server is asked about the next account.
  const [hasFleet, setHasFleet] = useState(false);
  if (status === 'not_guard' && !hasFleet) setHasFleet(true);

  if (status === 'guard') return <GuardTabs />;
  return waitIsOver || hasFleet ? <FleetTabs /> : <FullWindowSpinner />;
}

/** The first page of the guard build, which never shows the fleet's tabs. */
export function PatrovaApp() {
  const status = useStore(guardStatus);
  const waiting = status === 'checking' || status === 'idle';
  const waitIsOver = useWait(waiting && status, 6000);

  if (status === 'guard') return <GuardTabs />;
  return waiting && !waitIsOver ? <FullWindowSpinner color="#157fcc" /> : <Blocked />;
}

/** True once one status has lasted for so long; it never becomes false again. */
function useWait(lasting: GuardStatus | false, milliseconds: number) {
  const [over, setOver] = useState(false);
  useEffect(() => {
    if (!lasting) return;
    const timer = setTimeout(() => setOver(true), milliseconds);
    return () => clearTimeout(timer);
  }, [lasting, milliseconds]);
  return over;
}
