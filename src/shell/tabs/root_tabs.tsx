import { useEffect } from 'react';

import { isPatrovaBuild } from '@/core/build_flavor';
import { useStore } from '@/core/state/store';
import { GUARD_TABS } from '@/guard/routes';
import { guardStatus } from '@/guard/status';

import { MainTabsSwitch, PatrovaApp } from '../navigator/composition';
import { openRequestedTab } from '../navigator/open_route';
import { MainTabNavigator } from './main_tab_navigator';

/** The home base of every signed-in user, by build and by whether the account is a guard's. */
export function RootTabs() {
  const isGuard = useStore(guardStatus) === 'guard';
  useEffect(() => {
    if (!isGuard) return;
    const timer = setTimeout(() => openRequestedTab(GUARD_TABS));
    return () => clearTimeout(timer);
  }, [isGuard]);
  return isPatrovaBuild() ? <PatrovaApp /> : <MainTabsSwitch FleetTabs={MainTabNavigator} />;
}
