/*
 * Gives each devices and hotline screen a route name, its parameters and a loader. The two
 * parameter lists type the two tables, and `deviceRoutes` joins them after `inLook` has been given
 * each group's accent and glyph. A screen's module is imported only when its `load` is called, and
 * the named export is then picked as the component.
 */
import { inLook, type RouteTable } from '@/core/navigation/route_table';

import { DEV_ACCENT, DEV_GLYPHS, HOTLINE_ACCENT, HOTLINE_GLYPHS } from './kit';

/**
 * `undefined` marks a route that is opened without parameters.
 */
type TrackerRoutes = {
  DevicesMenu: undefined;
  DiagnosticPicker: undefined;
  /**
   * Only `vindex` is required. The wizard takes an absent `tag` as empty and an absent `linked` as
   * false.
   */
  DeviceSetupWizard: { vindex: number; tag?: string; linked?: boolean };
  PluginVehicles: undefined;
  DeviceProfiles: undefined;
  DeviceProfileDetail: { id: number; name?: string };
};

type HotlineRoutes = {
  HotlineMenu: undefined;
  HotlineTickets: undefined;
  /** The filters that the list starts with. */
  HotlineGprs: { period?: number; customer?: number } | undefined;
  HotlineCharts: undefined;
  HotlineLinkStatus: undefined;
  HotlineOdoHealth: undefined;
  HotlineContact: undefined;
  HotlineSmsGateways: undefined;
  HotlineSmtp: undefined;
};

/**
 * The two groups must not share a name: the intersection would demand both sets of parameters at
 * once.
 */
export type DeviceRoutes = TrackerRoutes & HotlineRoutes;

/**
 * The paths are written out in full because the bundler has to find them without running the code.
 */
const trackers: RouteTable<TrackerRoutes> = {
  DevicesMenu: { load: () => import('./menu/devices_menu_screen').then((m) => m.DevicesMenuScreen) },
  DiagnosticPicker: {
    load: () => import('./diagnostic/diagnostic_picker_screen').then((m) => m.DiagnosticPickerScreen),
  },
  DeviceSetupWizard: {
    load: () => import('./wizard/device_setup_wizard_screen').then((m) => m.DeviceSetupWizardScreen),
  },
  PluginVehicles: { load: () => import('./fleet/plugin_vehicles_screen').then((m) => m.PluginVehiclesScreen) },
  DeviceProfiles: { load: () => import('./profiles/device_profiles_screen').then((m) => m.DeviceProfilesScreen) },
  DeviceProfileDetail: {
    load: () => import('./profiles/device_profile_detail_screen').then((m) => m.DeviceProfileDetailScreen),
  },
};

const hotline: RouteTable<HotlineRoutes> = {
  HotlineMenu: { load: () => import('./hotline/menu/hotline_menu_screen').then((m) => m.HotlineMenuScreen) },
  HotlineTickets: {
    load: () => import('./hotline/tickets/hotline_tickets_screen').then((m) => m.HotlineTicketsScreen),
  },
  HotlineGprs: { load: () => import('./hotline/gprs/hotline_gprs_screen').then((m) => m.HotlineGprsScreen) },
  HotlineCharts: { load: () => import('./hotline/charts/hotline_charts_screen').then((m) => m.HotlineChartsScreen) },
  HotlineLinkStatus: {
    load: () => import('./hotline/link_status/hotline_link_status_screen').then((m) => m.HotlineLinkStatusScreen),
  },
  HotlineOdoHealth: {
    load: () => import('./hotline/odo_health/hotline_odo_health_screen').then((m) => m.HotlineOdoHealthScreen),
  },
  HotlineContact: {
    load: () => import('./hotline/contact/hotline_contact_screen').then((m) => m.HotlineContactScreen),
  },
  HotlineSmsGateways: {
    load: () => import('./hotline/sms_gateways/hotline_sms_gateways_screen').then((m) => m.HotlineSmsGatewaysScreen),
  },
  HotlineSmtp: { load: () => import('./hotline/smtp/hotline_smtp_screen').then((m) => m.HotlineSmtpScreen) },
};

/**
 * Spread in this order, a hotline entry would replace a tracker entry of the same name.
 */
export const deviceRoutes: RouteTable<DeviceRoutes> = {
  ...inLook({ accent: DEV_ACCENT, glyph: DEV_GLYPHS.profile }, trackers),
  ...inLook({ accent: HOTLINE_ACCENT, glyph: HOTLINE_GLYPHS.plugin }, hotline),
};
