import type { RouteTable } from '@/core/navigation/route_table';

export type DriveRoutes = {
  DriverId: undefined;
};

export type DriveTabs = {
  Drive: undefined;
};

export const driveRoutes: RouteTable<DriveRoutes> = {
  DriverId: { load: () => import('./faces/driver_id_screen').then((m) => m.DriverIdScreen), header: 'DriverID' },
};

export const driveTabs: RouteTable<DriveTabs> = {
  Drive: { load: () => import('./screen/drive_screen').then((m) => m.DriveScreen) },
};
