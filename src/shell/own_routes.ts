import type { NavigatorScreenParams } from '@react-navigation/native';

import type { TabRoutes } from '@/core/navigation/navigation';
import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

/** The signed-in stack begins at MainTabs; its component is the choice of the tab set. */
export type HomeBaseRoutes = {
  MainTabs: NavigatorScreenParams<TabRoutes> | undefined;
};

export type ShellRoutes = {
  AccountSwitch: undefined;
  Settings: undefined;
  Tools: undefined;
  CommunicationMenu: undefined;
  SettingsDisplay: { tab?: 'profile' | 'display' | 'security' } | undefined;
  PhoneVerification: { mandatory?: boolean } | undefined;
  Subscription: undefined;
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

export const shellRoutes: RouteTable<ShellRoutes> = {
  AccountSwitch: {
    load: () => import('./sign_in/account_switch_screen').then((module) => module.AccountSwitchScreen),
    options: { animation: 'fade_from_bottom', presentation: 'transparentModal' },
  },
  Settings: { load: () => import('./menus/tool_menus').then((module) => module.SettingsMenuScreen) },
  Tools: { load: () => import('./menus/tool_menus').then((module) => module.ToolsMenuScreen) },
  CommunicationMenu: { load: () => import('./menus/tool_menus').then((module) => module.CommunicationMenuScreen) },
  SettingsDisplay: { load: () => import('./settings/settings_screen').then((module) => module.SettingsScreen) },
  PhoneVerification: {
    load: () =>
      import('./phone_verification/phone_verification_screen').then((module) => module.PhoneVerificationScreen),
    options: fromBelow,
  },
  Subscription: {
    load: () => import('./subscription/subscription_screen').then((module) => module.SubscriptionScreen),
  },
  Drivers: { load: () => import('./menus/section_menus').then((module) => module.DriversMenuScreen) },
  Fuel: { load: () => import('./menus/section_menus').then((module) => module.FuelMenuScreen) },
  Maintenance: { load: () => import('./menus/section_menus').then((module) => module.MaintenanceMenuScreen) },
  Messaging: { load: () => import('./menus/section_menus').then((module) => module.MessagingMenuScreen) },
  Infos: { load: () => import('./menus/section_menus').then((module) => module.InfosMenuScreen) },
  Help: { load: () => import('./menus/section_menus').then((module) => module.HelpMenuScreen) },
  Diagnostic: { load: () => import('./menus/section_menus').then((module) => module.DiagnosticMenuScreen) },
  Plugins: { load: () => import('./menus/plugins_menu_screen').then((module) => module.PluginsMenuScreen) },
  Kit: { load: () => import('./gallery/kit_screen').then((module) => module.KitScreen) },
};

export const shellTabs: RouteTable<ShellTabs> = {
  Home: { load: () => import('./home/home_screen').then((module) => module.HomeScreen) },
  More: { load: () => import('./menus/more_screen').then((module) => module.MoreScreen), header: 'More' },
};
