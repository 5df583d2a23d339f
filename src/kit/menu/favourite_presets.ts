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

/** How a favourite looks unless its screen says otherwise: as the search of the More tab shows it, or as the menu does. */
export const FAV_PRESETS: ReadonlyMap<string, FavouriteLook> = new Map([
  ...MENU_CATALOG.map(({ route, label, glyph, color }) => [route, { label, glyph, color }] as const),
  ...MENUS.map(([route, label, glyph, color]) => [route, { label, glyph, color }] as const),
]);
