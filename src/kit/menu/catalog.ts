/*
 * Holds an ordered, constant table of screens with what is needed to show each one and open it,
 * and the conditions under which an account gets it. Nothing is filtered here: a reader of the
 * table has to apply `plugin` and `isFor` itself, for the user it has at that moment. The map at
 * the end is worked out from the same table once, when the module loads, so a plug-in is written
 * in one place and both exports agree. The map carries the plug-in alone, so whoever starts from a
 * route and not from an entry learns nothing of `isFor`.
 */
import { billingAccess } from '@/core/billing/billing';
import type { PlainRoute } from '@/core/navigation/navigation';
import { mayAdminister } from '@/core/session/rights';
import type { SessionUser } from '@/core/session/session_context';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

/**
 * The two optional fields are separate conditions, and leaving one out means that it asks for
 * nothing. The table has three kinds of entry: Geozones has neither, InvoicesList has a plug-in,
 * and BanksList has the plug-in `Invoices` and `keepsBooks` as well, so an account with that
 * plug-in can still be kept from Banks. In the table `isFor` stands only beside a `plugin`, though
 * the type doesn't demand it. An entry with `isFor` alone would be absent from
 * `CATALOG_PLUGIN_BY_ROUTE`, just like one that is open to everybody.
 */
export interface MenuCatalogEntry {
  /** English text, a translation key. */
  label: string;
  /**
   * Tells the entries apart, as no route occurs twice while labels do: "Send SMS" leads to
   * `SmsCompose`, which needs `ShortsMessages`, and further down to `SendSms`, which needs no
   * plug-in. It is also the key of `CATALOG_PLUGIN_BY_ROUTE`, so it must stay unique: with the
   * same route under two plug-ins, the map would keep the later one, whereas a search takes the
   * earlier entry. The map takes any string as its key and gives undefined both for a listed route
   * without a plug-in, such as `Geozones`, and for a route that isn't listed at all.
   */
  route: PlainRoute;
  /**
   * Not a key for an entry, since several share one: `list` stands for Projects, Refill scripts
   * and Device Profiles among others. The names have to be kept letter for letter, even where they
   * seem to break off in the middle of a word or contain a space and a dot, as
   * `tnv_square_logo_full .path1` does. The type is the one that `ListRow`, `Sign` and `Icon`
   * take, so a name can be handed to them without conversion.
   */
  glyph: Glyph;
  /**
   * One value for light and dark themes alike, so it isn't adapted to any surface yet. Those
   * written out here are a hash sign and six digits, the only form that the helpers in `ink.ts`
   * can work with: `readable` returns any other unchanged, and `glyphOn` answers it with white.
   * How light the colour is decides the glyph upon it. For `#f5b80c` the contrast with white is
   * about 1.8, below the limit of 2.2, so `glyphOn` gives a dark shade of it; for `#4d4d4d` it is
   * about 8.5, and the glyph is white.
   */
  color: string;
  /** Key of the server's plug-in that an account needs for this screen. */
  plugin?: string;
  /** Who can do something there, where that isn't everybody with the plug-in. */
  isFor?: (user: SessionUser | null) => boolean;
}

/**
 * Turns the billing rights round: true where `billingAccess` doesn't report read-only access. It
 * is a function and not a value because the table is built when the module loads, while the answer
 * depends on the user that is passed in later; each call asks again, so nothing is remembered from
 * one account to the next. A null user is handed on as it is, and `billingAccess` decides what
 * that means. Banks is the entry that uses it; `mayAdminister` is put into three Hotline entries
 * in the same way, by reference and without being called.
 */
const keepsBooks = (user: SessionUser | null) => !billingAccess(user).isReadOnly;

/** The screens that the search of the More tab finds beside the server's menu. Of two alike the first is found. */
export const MENU_CATALOG: readonly MenuCatalogEntry[] = [
  {
    label: 'Edit Geozones',
    route: 'Geozones',
    glyph: 'browsercommunicationconnectiondevelopmentearth',
    color: '#17a2b8',
  },
  {
    label: 'Edit WayPoints',
    route: 'Waypoints',
    glyph: 'edit_poi',
    color: '#6f42c1',
  },
  { label: 'Fuel Profiles', route: 'FuelProfiles', glyph: 'target', color: '#f5b80c' },
  { label: 'Server monitoring', route: 'ServerMonitoring', glyph: 'signal', color: '#dc3545', plugin: 'SocketClient' },
  { label: 'WebSocket Debug', route: 'WsDebug', glyph: 'connection', color: '#0ea5e9' },
  { label: 'Assistant IA', route: 'Chatbot', glyph: 'chat', color: '#7c3aed' },
  { label: 'Drivers List', route: 'DriversList', glyph: 'handdrawn-book', color: '#4d4d4d' },
  { label: 'Driver groups', route: 'DriverGroups', glyph: 'users1', color: TONES.darkGreen },
  { label: 'Fuel Dashboard', route: 'FuelDashboard', glyph: 'fms_dashboard', color: TONES.darkGreen },
  { label: 'Fuel alerts', route: 'FuelAlerts', glyph: 'school_bell', color: '#c0392b' },
  { label: 'Chat', route: 'ChatList', glyph: 'bubbles', color: '#3498db' },
  { label: 'Send SMS', route: 'SmsCompose', glyph: 'xsms', color: TONES.darkGreen, plugin: 'ShortsMessages' },
  { label: 'SMS Templates', route: 'SmsTemplates', glyph: 'bubble', color: '#f5b80c', plugin: 'ShortsMessages' },
  { label: 'SMS Campaigns', route: 'SmsCampaigns', glyph: 'alarm_sms', color: '#c0392b', plugin: 'ShortsMessages' },
  { label: 'Scheduled Reports', route: 'ScheduledReports', glyph: 'mreport', color: '#307dc9' },
  { label: 'Vehicles and Groups', route: 'VehiclesGroups', glyph: 'vehicle_setting', color: '#495057' },
  { label: 'Interface', route: 'SettingsDisplay', glyph: 'screen2', color: '#6f42c1' },
  { label: 'Sub-users', route: 'SubUsers', glyph: 'eye3', color: '#17a2b8' },
  { label: 'Subscription', route: 'Subscription', glyph: 'credit', color: '#4d4d4d' },
  {
    label: 'Monitoring',
    route: 'MonitoringAccounts',
    glyph: 'analyticsbarbarschartscomputerdiagramdisplay',
    color: '#0ea5e9',
    plugin: 'SocketClient',
  },
  {
    label: 'Invoices',
    route: 'InvoicesList',
    glyph: 'bankingbudgetbusinesscalccalculatecalculation',
    color: '#f05328',
    plugin: 'Invoices',
  },
  {
    label: 'Payments',
    route: 'PaymentsList',
    glyph: 'businessfinanceloanpaymentsalary',
    color: TONES.darkGreen,
    plugin: 'Invoices',
  },
  { label: 'Customers Manager', route: 'CustomersManager', glyph: 'user', color: '#0e7490', plugin: 'Invoices' },
  {
    label: 'Banks',
    route: 'BanksList',
    glyph: 'tnv_square_logo_full .path1',
    color: '#7c2d12',
    plugin: 'Invoices',
    isFor: keepsBooks,
  },
  { label: 'Mes Factures', route: 'InvoicesMenu', glyph: 'checkout', color: '#f05328', plugin: 'Invoices' },
  { label: 'Shipping', route: 'ShippingList', glyph: 'container', color: '#4d4d4d', plugin: 'Shipping' },
  {
    label: 'Organizer',
    route: 'OrganizerMenu',
    glyph: 'alarmappointmentcalendarclockdailydatedayde',
    color: '#f60ab1',
    plugin: 'Organizer',
  },
  { label: 'Tasks', route: 'OrganizerTasks', glyph: 'ticket', color: TONES.blue, plugin: 'Organizer' },
  { label: 'Projects', route: 'OrganizerProjects', glyph: 'list', color: '#f60ab1', plugin: 'Organizer' },
  { label: 'AI Replies', route: 'OrganizerAiReplies', glyph: 'mmail', color: '#06b6d4', plugin: 'Organizer' },
  { label: 'Mailboxes', route: 'OrganizerMailboxes', glyph: 'mail', color: '#0ea5e9', plugin: 'Organizer' },
  {
    label: 'Hotline',
    route: 'HotlineMenu',
    glyph: 'answeravailablecallcentercommunicationconsult',
    color: '#ff6961',
    plugin: 'Hotline',
  },
  {
    label: 'Articles Manager',
    route: 'ArticlesMenu',
    glyph: 'boxfragilelogisticsthissideupup',
    color: '#ad6aad',
    plugin: 'Articles',
  },
  {
    label: 'Customers',
    route: 'CustomerAccounts',
    glyph: 'affiliateallianceaudiencebusinessbusinessmanc',
    color: '#e77b19',
    plugin: 'Customers',
  },
  { label: 'Airtime', route: 'AirtimeMenu', glyph: 'simcard', color: '#ff10fc', plugin: 'Airtime' },
  {
    label: 'Refills to execute',
    route: 'AirtimeRefills',
    glyph: 'businessfinanceloanpaymentsalary',
    color: TONES.amber,
    plugin: 'Airtime',
  },
  { label: 'Refill scripts', route: 'AirtimeScripts', glyph: 'list', color: '#7c3aed', plugin: 'Airtime' },
  { label: 'App Config', route: 'AppConfigMenu', glyph: 'cog', color: '#607d8b', plugin: 'AppConfig' },
  {
    label: 'Manuals',
    route: 'GuidesList',
    glyph: 'addressbadgebasebloggingbookbookmarkdiaryed',
    color: '#35500b',
    plugin: 'Documenter',
  },
  { label: 'Mailing lists', route: 'MailingLists', glyph: 'ellipsis', color: '#495057' },
  { label: 'Reports by email', route: 'MailReports', glyph: 'mail_report', color: '#17a2b8' },
  { label: 'Broadcast messages', route: 'PopMessages', glyph: 'pop_message', color: '#007bff' },
  { label: 'Send SMS', route: 'SendSms', glyph: 'send_sms', color: '#fd7e14' },
  { label: 'SMS alerts', route: 'SmsAlerts', glyph: 'xsms2', color: '#dc3545' },
  { label: 'SMS tracking', route: 'SmsTracking', glyph: 'sms_tracking', color: '#28a745' },
  { label: 'IoT Manager', route: 'IotMenu', glyph: 'power-plug', color: TONES.darkGreen, plugin: 'IotManager' },
  {
    label: 'Fuel summary',
    route: 'FuelSummary',
    glyph: 'tnv_square_logo_full .path4',
    color: '#4d4d4d',
    plugin: 'IotManager',
  },
  { label: 'Tank graph', route: 'TankGraph', glyph: 'target', color: '#2566b8', plugin: 'IotManager' },
  { label: 'Tank profile', route: 'TankCurve', glyph: 'fuel_graph', color: '#009999', plugin: 'IotManager' },
  { label: 'Fuel log', route: 'FuelLog', glyph: 'fuelpump', color: '#4d4d4d', plugin: 'IotManager' },
  { label: 'Consumption graphs', route: 'FuelCharts', glyph: 'funnel', color: '#2566b8', plugin: 'IotManager' },
  {
    label: 'Fleet status',
    route: 'IotFleetStatus',
    glyph: 'deliveryroadtransporttransportationtruckvehic',
    color: '#e77b19',
    plugin: 'IotManager',
  },
  {
    label: 'Vehicle config',
    route: 'IotVehicleConfig',
    glyph: 'vehicle_setting',
    color: '#2566b8',
    plugin: 'IotManager',
  },
  { label: 'Fuel profiles', route: 'IotFuelProfiles', glyph: 'bubble2', color: '#7c3aed', plugin: 'IotManager' },
  { label: 'Tank calibration', route: 'IotCalibration', glyph: 'ruler', color: TONES.darkGreen, plugin: 'IotManager' },
  { label: 'Installer console', route: 'IotInstaller', glyph: 'tools', color: '#0ea5e9', plugin: 'IotManager' },
  {
    label: 'Accessory installation',
    route: 'IotAccessoryInstall',
    glyph: 'stack',
    color: TONES.amber,
    plugin: 'IotManager',
  },
  { label: 'Connected objects', route: 'IotObjects', glyph: 'modem', color: TONES.darkGreen, plugin: 'IotManager' },
  { label: 'Accessory catalog', route: 'IotCatalog', glyph: 'list', color: '#2566b8', plugin: 'IotManager' },
  { label: 'Automation rules', route: 'IotRules', glyph: 'flash', color: '#7c3aed', plugin: 'IotManager' },
  { label: 'Live events', route: 'IotEvents', glyph: 'bell1', color: '#e77b19', plugin: 'IotManager' },
  { label: 'Rule journal', route: 'IotJournal', glyph: 'document1', color: '#6b7280', plugin: 'IotManager' },
  {
    label: 'Devices',
    route: 'DevicesMenu',
    glyph: 'deliveryroadtransporttransportationtruckvehic',
    color: '#f200ff',
    plugin: 'Vehicles',
  },
  {
    label: 'Fleet',
    route: 'PluginVehicles',
    glyph: 'deliveryroadtransporttransportationtruckvehic',
    color: '#f200ff',
    plugin: 'Vehicles',
  },
  { label: 'Device Profiles', route: 'DeviceProfiles', glyph: 'list', color: '#7c3aed', plugin: 'Vehicles' },
  { label: 'Diagnostic case', route: 'DiagnosticPicker', glyph: 'tools', color: '#0ea5e9', plugin: 'Vehicles' },
  {
    label: 'Configuration categories',
    route: 'AppConfigCategories',
    glyph: 'list',
    color: '#607d8b',
    plugin: 'AppConfig',
  },
  { label: 'All settings', route: 'AppConfigList', glyph: 'key', color: '#0ea5e9', plugin: 'AppConfig' },
  { label: 'Categories', route: 'ArticleCategories', glyph: 'list', color: '#ad6aad', plugin: 'Articles' },
  { label: 'Packages', route: 'ArticlePackages', glyph: 'tags', color: '#7c3aed', plugin: 'Articles' },
  { label: 'GPRS volume analyser', route: 'HotlineGprs', glyph: 'xgprs', color: '#2566b8', plugin: 'Hotline' },
  { label: 'Tickets Manager', route: 'HotlineTickets', glyph: 'ticket', color: '#eab900', plugin: 'Hotline' },
  { label: 'Connection Charts', route: 'HotlineCharts', glyph: 'chart_line', color: '#7c3aed', plugin: 'Hotline' },
  { label: 'Link Status', route: 'HotlineLinkStatus', glyph: 'signal', color: TONES.darkGreen, plugin: 'Hotline' },
  {
    label: 'ODO Health Monitor',
    route: 'HotlineOdoHealth',
    glyph: 'schedule1',
    color: '#c0392b',
    plugin: 'Hotline',
    isFor: mayAdminister,
  },
  {
    label: 'Hotline Contact',
    route: 'HotlineContact',
    glyph: 'askassistancebusinesscallcenterchatcommunica',
    color: '#0e7490',
    plugin: 'Hotline',
  },
  {
    label: 'SMS Gateway',
    route: 'HotlineSmsGateways',
    glyph: 'send_sms',
    color: TONES.amber,
    plugin: 'Hotline',
    isFor: mayAdminister,
  },
  {
    label: 'SMTP Settings',
    route: 'HotlineSmtp',
    glyph: 'mmail',
    color: '#495057',
    plugin: 'Hotline',
    isFor: mayAdminister,
  },
  {
    label: 'Payroll',
    route: 'PayrollMenu',
    glyph: 'businessfinanceloanpaymentsalary',
    color: '#f5b80c',
    plugin: 'Payroll',
  },
  { label: 'Attendance', route: 'Attendance', glyph: 'clock', color: '#3498db', plugin: 'Payroll' },
  { label: 'Timesheet', route: 'Timesheet', glyph: 'calendar', color: TONES.darkGreen, plugin: 'Payroll' },
  { label: 'Payslips', route: 'Payslips', glyph: 'document1', color: '#7c2d12', plugin: 'Payroll' },
  { label: 'Today alerts', route: 'VehicleAlerts', glyph: 'school_bell', color: TONES.amber },
  { label: 'Security rules', route: 'SecurityRules', glyph: 'problems_alert', color: '#dc3545' },
  { label: 'Notifications', route: 'NotificationSettings', glyph: 'school_bell', color: TONES.amber },
];

/** The plug-in that a route needs. */
export const CATALOG_PLUGIN_BY_ROUTE: ReadonlyMap<string, string> = new Map(
  MENU_CATALOG.flatMap(({ route, plugin }) => (plugin ? [[route, plugin] as const] : [])),
);
