import type { RouteTable } from '@/shell/route_table';

export type FleetRoutes = {
  VehicleDetail: { vindex: number };
  VehicleAlerts: { vindex?: number; tag?: string } | undefined;
  RealTime: { vindex: number; tag?: string };
  Pursuit: { vindex: number; tag?: string };
  NotificationSettings: undefined;
};

export type FleetTabs = {
  Map: undefined;
  Vehicles: undefined;
  /** Set by the press on an alarm notification, and cleared once the alert is shown. */
  Alerts: { fromNotif?: boolean; vindex?: number; tag?: string; alarmType?: number } | undefined;
};

export const fleetRoutes: RouteTable<FleetRoutes> = {
  VehicleDetail: { soon: 'Vehicle' },
  VehicleAlerts: { soon: 'Alerts' },
  RealTime: { soon: 'Real Time' },
  Pursuit: { soon: 'Pursuit' },
  NotificationSettings: { soon: 'Notifications', header: 'Notifications' },
};

export const fleetTabs: RouteTable<FleetTabs> = {
  Map: { soon: 'Map' },
  Vehicles: { soon: 'Vehicles', header: 'Vehicles' },
  Alerts: { soon: 'Alerts', header: 'Alerts' },
};
