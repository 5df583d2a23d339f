import { isPatrovaBuild } from '@/core/build_flavor';

import { MainTabsSwitch, PatrovaApp } from '../navigator/composition';
import { MainTabNavigator } from './main_tab_navigator';

/** The home base of every signed-in user, by build and by whether the account is a guard's. */
export function RootTabs() {
  return isPatrovaBuild() ? <PatrovaApp /> : <MainTabsSwitch FleetTabs={MainTabNavigator} />;
}
