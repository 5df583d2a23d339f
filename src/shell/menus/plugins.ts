import type { PlainRoute } from '@/core/navigation/navigation';
import { text } from '@/core/server/read';
import { menuItems, type ServerMenuEntry, type ServerMenuItem } from '@/core/server/server_menu';

export interface PluginMenuItem {
  glyph: number;
  color: string;
  /** As the server words it. */
  label: string;
  prg: string;
}

/** By plug-in key; those without a route have no screen in this application. */
const PLUGINS: readonly (readonly [key: string, glyph: number, route?: PlainRoute])[] = [
  ['Customers', 58900, 'CustomerAccounts'],
  ['Hotline', 58969, 'HotlineMenu'],
  ['DataCenter', 58952],
  ['Hardware', 59063],
  ['Invoices', 58975, 'InvoicesMenu'],
  ['FleetControl', 59101],
  ['Documenter', 58974, 'GuidesList'],
  ['Organizer', 58970, 'OrganizerMenu'],
  ['Articles', 59008, 'ArticlesMenu'],
  ['SimAdmin', 59663],
  ['Protocol', 59063],
  ['SocketClient', 58903, 'MonitoringAccounts'],
  ['Manager', 58915],
  ['Synchronizer', 59248],
  ['Adverts', 59216],
  ['Airtime', 59663, 'AirtimeMenu'],
  ['ShortsMessages', 59119, 'CommunicationMenu'],
  ['Payroll', 59123, 'PayrollMenu'],
  ['FuelManager', 58924, 'IotMenu'],
  ['IotManager', 58924, 'IotMenu'],
  ['Vehicles', 59007, 'DevicesMenu'],
  ['TimeAttendance', 59573, 'Attendance'],
  ['Shipping', 59237, 'ShippingList'],
  ['TripsAnalyzer', 59025],
  ['AppConfig', 59124, 'AppConfigMenu'],
];
const PLUGIN_GLYPHS: ReadonlyMap<string, number> = new Map(PLUGINS.map(([key, glyph]) => [key, glyph]));
export const PLUGIN_ROUTES: ReadonlyMap<string, PlainRoute> = new Map(
  PLUGINS.flatMap(([key, , route]) => (route ? [[key, route] as const] : [])),
);

/** The account's plug-ins, in the server's order. */
export function readPlugins(menu: readonly ServerMenuEntry[]): PluginMenuItem[] {
  const entry = menu.find(({ na }) => na === 'Plugins');
  return (entry ? menuItems(entry) : []).map((item) => ({
    glyph: glyphOf(item),
    color: text(item.c) || '#4d4d4d',
    label: text(item.na),
    prg: text(item.prg),
  }));
}

/** Plug-ins of other makers have their glyph in the call that opens them: loadPlugin('Key',59000,'Title'). */
function glyphOf({ prg, url }: ServerMenuItem) {
  const known = PLUGIN_GLYPHS.get(text(prg));
  if (known) return known;
  // Greedy: of several numbers the last one counts.
  return Number(/loadPlugin\([^)]*,(\d+),/.exec(text(url))?.[1] ?? 0);
}
