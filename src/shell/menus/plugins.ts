import type { PlainRoute } from '@/core/navigation/navigation';
import { text } from '@/core/server/read';
import { menuItems, type ServerMenuEntry, type ServerMenuItem } from '@/core/server/menu_entries';
import type { Glyph } from '@/core/theme/icon';

export interface PluginMenuItem {
  glyph: Glyph;
  color: string;
  /** As the server words it. */
  label: string;
  prg: string;
}

/** By plug-in key; those without a route have no screen in this application. */
const PLUGINS: readonly (readonly [key: string, glyph: Glyph, route?: PlainRoute])[] = [
  ['Customers', 'affiliateallianceaudiencebusinessbusinessmanc', 'CustomerAccounts'],
  ['Hotline', 'answeravailablecallcentercommunicationconsult', 'HotlineMenu'],
  ['DataCenter', 'archivebooksdocumentationdocumentsfilesfolder'],
  ['Hardware', 'modem'],
  ['Invoices', 'bankingbudgetbusinesscalccalculatecalculation', 'InvoicesMenu'],
  ['FleetControl', 'vehicle_setting'],
  ['Documenter', 'addressbadgebasebloggingbookbookmarkdiaryed', 'GuidesList'],
  ['Organizer', 'alarmappointmentcalendarclockdailydatedayde', 'OrganizerMenu'],
  ['Articles', 'boxfragilelogisticsthissideupup', 'ArticlesMenu'],
  ['SimAdmin', 'simcard'],
  ['Protocol', 'modem'],
  ['SocketClient', 'analyticsbarbarschartscomputerdiagramdisplay', 'MonitoringAccounts'],
  ['Manager', 'browsercommunicationconnectiondevelopmentearth'],
  ['Synchronizer', 'cycle'],
  ['Adverts', 'cloud'],
  ['Airtime', 'simcard', 'AirtimeMenu'],
  ['ShortsMessages', 'send_sms', 'CommunicationMenu'],
  ['Payroll', 'businessfinanceloanpaymentsalary', 'PayrollMenu'],
  ['FuelManager', 'power-plug', 'IotMenu'],
  ['IotManager', 'power-plug', 'IotMenu'],
  ['Vehicles', 'deliveryroadtransporttransportationtruckvehic', 'DevicesMenu'],
  ['TimeAttendance', 'attendance', 'Attendance'],
  ['Shipping', 'container', 'ShippingList'],
  ['TripsAnalyzer', 'zone_trips'],
  ['AppConfig', 'cog', 'AppConfigMenu'],
];
const PLUGIN_GLYPHS: ReadonlyMap<string, Glyph> = new Map(PLUGINS.map(([key, glyph]) => [key, glyph]));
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
