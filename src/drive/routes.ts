import type { RouteTable } from '@/core/navigation/route_table';

export type DriveRoutes = {
  DriverId: undefined;
};

export type DriveTabs = {
  Drive: undefined;
};

export const driveRoutes: RouteTable<DriveRoutes> = {
  DriverId: { soon: 'DriverID', options: { headerShown: true, title: 'DriverID' } },
};

export const driveTabs: RouteTable<DriveTabs> = {
  Drive: { soon: 'Drive' },
};
