import type { RouteName } from '@/core/navigation/navigation';

import { MENU_CATALOG } from './catalog';

export interface FavouriteLook {
  /** English text, a translation key. */
  label: string;
  /** 0 for none. */
  glyph: number;
  color: string;
}

/** Routes whose favourite looks as the search of the More tab shows them. */
const AS_IN_CATALOG: ReadonlySet<RouteName> = new Set<RouteName>([
  'OrganizerMenu',
  'HotlineMenu',
  'ArticlesMenu',
  'CustomerAccounts',
  'AirtimeMenu',
  'AirtimeRefills',
  'AppConfigMenu',
  'GuidesList',
  'MailingLists',
  'MailReports',
  'PopMessages',
  'SendSms',
  'SmsAlerts',
  'SmsTracking',
  'IotMenu',
  'FuelSummary',
  'TankGraph',
  'TankCurve',
  'FuelLog',
  'FuelCharts',
  'IotFleetStatus',
  'IotVehicleConfig',
  'IotFuelProfiles',
  'IotCalibration',
  'IotInstaller',
  'IotObjects',
  'IotCatalog',
  'IotRules',
  'IotEvents',
  'IotJournal',
  'DevicesMenu',
  'PluginVehicles',
  'DeviceProfiles',
  'DiagnosticPicker',
]);

const MENUS: readonly (readonly [RouteName, string, number, string])[] = [
  ['InvoicesMenu', 'Invoices Manager', 58975, '#f05328'],
  ['Tracking', 'Tracking', 59677, '#65aeff'],
  ['Reports', 'Reports', 59666, '#307dc9'],
  ['Drivers', 'Drivers', 59668, '#4d4d4d'],
  ['Fuel', 'Fuel', 59303, '#2566b8'],
  ['Maintenance', 'Maintenance', 59675, '#F54740'],
  ['Diagnostic', 'Diagnostic', 59669, '#ff01c0'],
  ['Messaging', 'Messaging', 59670, '#00a1f1'],
  ['Tools', 'Tools', 59671, '#495057'],
  ['Settings', 'Settings', 59674, '#007bff'],
  ['Infos', 'Infos', 59672, '#4d4d4d'],
  ['Help', 'Help', 59673, '#4CAF50'],
  ['Plugins', 'Plugins', 59676, '#6f42c1'],
];

/** How a favourite of these routes looks unless its screen says otherwise. */
export const FAV_PRESETS: ReadonlyMap<string, FavouriteLook> = new Map([
  ...MENU_CATALOG.filter(({ route }) => AS_IN_CATALOG.has(route)).map(
    ({ route, label, glyph, color }) => [route, { label, glyph, color }] as const,
  ),
  ...MENUS.map(([route, label, glyph, color]) => [route, { label, glyph, color }] as const),
]);
