import type { RouteName } from '@/core/navigation/navigation';
import type { Glyph } from '@/core/theme/icon';

import { MENU_CATALOG } from './catalog';

export interface FavouriteLook {
  /** English text, a translation key. */
  label: string;
  /** 0 for none. */
  glyph: Glyph;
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

const MENUS: readonly (readonly [RouteName, string, Glyph, string])[] = [
  ['InvoicesMenu', 'Invoices Manager', 'bankingbudgetbusinesscalccalculatecalculation', '#f05328'],
  ['Tracking', 'Tracking', 'mradar', '#65aeff'],
  ['Reports', 'Reports', 'mreport', '#307dc9'],
  ['Drivers', 'Drivers', 'mdriver', '#4d4d4d'],
  ['Fuel', 'Fuel', 'fuelpump', '#2566b8'],
  ['Maintenance', 'Maintenance', 'mcalendar', '#F54740'],
  ['Diagnostic', 'Diagnostic', 'mfms', '#ff01c0'],
  ['Messaging', 'Messaging', 'mmail', '#00a1f1'],
  ['Tools', 'Tools', 'tools', '#495057'],
  ['Settings', 'Settings', 'msettings', '#007bff'],
  ['Infos', 'Infos', 'minfo', '#4d4d4d'],
  ['Help', 'Help', 'mhelp', '#4CAF50'],
  ['Plugins', 'Plugins', 'mplugin', '#6f42c1'],
];

/** How a favourite of these routes looks unless its screen says otherwise. */
export const FAV_PRESETS: ReadonlyMap<string, FavouriteLook> = new Map([
  ...MENU_CATALOG.filter(({ route }) => AS_IN_CATALOG.has(route)).map(
    ({ route, label, glyph, color }) => [route, { label, glyph, color }] as const,
  ),
  ...MENUS.map(([route, label, glyph, color]) => [route, { label, glyph, color }] as const),
]);
