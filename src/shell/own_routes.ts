import type { NavigatorScreenParams } from '@react-navigation/native';

import { fromBelow, type RouteTable } from './route_table';
import type { TabRoutes } from './routes';

/** The signed-in stack begins at MainTabs; its component is the choice of the tab set. */
export type HomeBaseRoutes = {
  MainTabs: NavigatorScreenParams<TabRoutes> | undefined;
};

export type ShellRoutes = {
  AccountSwitch: undefined;
  Settings: undefined;
  Tools: undefined;
  CommunicationMenu: undefined;
  SettingsDisplay: undefined;
  PhoneVerification: undefined;
  Subscription: undefined;
  Tracking: undefined;
  Drivers: undefined;
  Fuel: undefined;
  Maintenance: undefined;
  Messaging: undefined;
  Infos: undefined;
  Help: undefined;
  Diagnostic: undefined;
  Plugins: undefined;
  /** Every shared control in every state, for developers; no menu leads here. */
  Kit: undefined;
};

export type ShellTabs = {
  Home: undefined;
  More: undefined;
};

export type GuestRoutes = {
  Login: undefined;
  PhoneLogin: undefined;
};

export const shellRoutes: RouteTable<ShellRoutes> = {
  AccountSwitch: {
    load: () => import('./sign_in/account_switch_screen').then((module) => module.AccountSwitchScreen),
    options: { animation: 'fade_from_bottom', presentation: 'transparentModal' },
  },
  Settings: { soon: 'Settings' },
  Tools: { soon: 'Tools' },
  CommunicationMenu: { soon: 'Communication' },
  SettingsDisplay: { soon: 'Settings' },
  PhoneVerification: { soon: 'Phone verification', options: fromBelow },
  Subscription: { soon: 'Subscription' },
  Tracking: { soon: 'Tracking' },
  Drivers: { soon: 'Drivers' },
  Fuel: { soon: 'Fuel' },
  Maintenance: { soon: 'Maintenance' },
  Messaging: { soon: 'Messaging' },
  Infos: { soon: 'Infos' },
  Help: { soon: 'Help' },
  Diagnostic: { soon: 'Diagnostic' },
  Plugins: { soon: 'Plugins' },
  Kit: { soon: 'Kit' },
};

export const shellTabs: RouteTable<ShellTabs> = {
  Home: { soon: 'Home' },
  More: { soon: 'More', header: 'More' },
};
