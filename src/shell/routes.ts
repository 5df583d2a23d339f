/*
 * Joins what the areas of the app declare about their routes, once for the compiler and once for
 * the running program. The parameter types are merged and registered with the navigation module,
 * while the tables are gathered for the stack and the tabs. A new area therefore needs its type in
 * `AllRoutes` and its table in `routeTables`; one does not bring the other.
 */
import { adminRoutes, type AdminRoutes } from '@/admin/routes';
import { backofficeRoutes, type BackofficeRoutes } from '@/backoffice/routes';
import type { BillingRoutes } from '@/billing/route_params';
import { billingRoutes } from '@/billing/routes';
import type { CameraRoutes } from '@/cameras/route_params';
import { cameraRoutes } from '@/cameras/routes';
import { deviceRoutes, type DeviceRoutes } from '@/devices/routes';
import { driveRoutes, driveTabs, type DriveRoutes, type DriveTabs } from '@/drive/routes';
import { fleetRoutes, fleetTabs, type FleetRoutes, type FleetTabs } from '@/fleet/routes';
import { fleetConfigRoutes, type FleetConfigRoutes } from '@/fleet_config/routes';
import { fuelIotRoutes, type FuelIotRoutes } from '@/fuel_iot/routes';
import { guardRoutes, type GuardRoutes, type GuardTabs } from '@/guard/routes';
import { historyRoutes, type HistoryRoutes } from '@/history/routes';
import { messagingRoutes, type MessagingRoutes } from '@/messaging/routes';
import { organizerRoutes, type OrganizerRoutes } from '@/organizer/routes';
import type { ReportRoutes } from '@/reports/route_params';
import { reportRoutes } from '@/reports/routes';
import { taskRoutes, type TaskRoutes } from '@/tasks/routes';

import { shellRoutes, shellTabs, type HomeBaseRoutes, type ShellRoutes, type ShellTabs } from './own_routes';

/**
 * Merges into the interface that the navigation module declares, so its types learn the names and
 * parameters from here. It exists only for the compiler.
 */
declare module '@/core/navigation/navigation' {
  interface Registered {
    root: AllRoutes;
    tabs: AllTabs;
  }
}

/**
 * An intersection does not object when two areas declare the same name; the parameter types are
 * merely combined. The test on `routeTables` is what notices it.
 */
type AllRoutes = HomeBaseRoutes &
  ShellRoutes &
  FleetRoutes &
  HistoryRoutes &
  CameraRoutes &
  ReportRoutes &
  FleetConfigRoutes &
  FuelIotRoutes &
  DeviceRoutes &
  DriveRoutes &
  GuardRoutes &
  MessagingRoutes &
  TaskRoutes &
  OrganizerRoutes &
  BillingRoutes &
  AdminRoutes &
  BackofficeRoutes;

type AllTabs = ShellTabs & FleetTabs & DriveTabs & GuardTabs;

/** One table for each owner, so that a name given twice can be noticed. */
export const routeTables = [
  shellRoutes,
  fleetRoutes,
  historyRoutes,
  cameraRoutes,
  reportRoutes,
  fleetConfigRoutes,
  fuelIotRoutes,
  deviceRoutes,
  driveRoutes,
  guardRoutes,
  messagingRoutes,
  taskRoutes,
  organizerRoutes,
  billingRoutes,
  adminRoutes,
  backofficeRoutes,
];

/**
 * A later spread replaces an earlier entry of the same name without a word, so tab names must
 * differ between the areas.
 */
export const tabTable = { ...shellTabs, ...fleetTabs, ...driveTabs };
