/*
 * Ties each fleet screen and tab to the params it takes and to the module that holds it. The param
 * types key the two tables, so a name added to one has to be added to the other.
 */
import type { RouteTable } from '@/core/navigation/route_table';

/**
 * Where `undefined` is allowed, a screen opens without params.
 */
export type FleetRoutes = {
  /** `favLaunch` names the entry to begin with, by its English label. */
  Tracking: { favLaunch?: string } | undefined;
  VehicleDetail: { vindex: number };
  VehicleAlerts: { vindex?: number; tag?: string } | undefined;
  /**
   * `tag` may be left out: the screen then looks up the name by `vindex`, and shows an unknown
   * vehicle if it finds none.
   */
  RealTime: { vindex: number; tag?: string };
  Pursuit: { vindex: number; tag?: string };
  NotificationSettings: undefined;
};

export type FleetTabs = {
  Map: undefined;
  Vehicles: undefined;
  /** Set by the press on an alarm notification, and cleared once the alert is shown. */
  Alerts: { fromNotif?: boolean; vindex?: number; alarmType?: number } | undefined;
};

/**
 * Each `import()` runs only when `load` is called, and `then` picks the named export, so renaming
 * a screen means changing its entry here.
 */
export const fleetRoutes: RouteTable<FleetRoutes> = {
  Tracking: { load: () => import('./menu/tracking_menu_screen').then((module) => module.TrackingMenuScreen) },
  VehicleDetail: { load: () => import('./detail/vehicle_detail_screen').then((m) => m.VehicleDetailScreen) },
  VehicleAlerts: { load: () => import('./alerts/vehicle_alerts_screen').then((m) => m.VehicleAlertsScreen) },
  RealTime: { load: () => import('./real_time/real_time_screen').then((m) => m.RealTimeScreen) },
  Pursuit: { load: () => import('./real_time/pursuit_screen').then((m) => m.PursuitScreen) },
  NotificationSettings: {
    load: () =>
      import('./notification_settings/notification_settings_screen').then((m) => m.NotificationSettingsScreen),
    header: 'Notifications',
  },
};

export const fleetTabs: RouteTable<FleetTabs> = {
  Map: { load: () => import('./map/map_screen').then((m) => m.MapScreen) },
  Vehicles: {
    load: () => import('./list/vehicle_list_screen').then((m) => m.VehicleListScreen),
    header: 'Vehicles',
  },
  Alerts: { load: () => import('./alerts/alerts_screen').then((m) => m.AlertsScreen), header: 'Alerts' },
};
