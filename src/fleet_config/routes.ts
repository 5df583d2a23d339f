import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

export type FleetConfigRoutes = {
  Geozones: undefined;
  GeozoneCreate: { gid?: number; center?: { lat: number; lng: number } } | undefined;
  SubUsers: undefined;
  SecurityRules: undefined;
  FuelProfiles: undefined;
  DriversList: undefined;
  DriverGroups: undefined;
  /** Without a driver the editor makes a new one. */
  DriverEdit: { driver?: object } | undefined;
  DriverScoreSettings: undefined;
  Waypoints: undefined;
};

export const fleetConfigRoutes: RouteTable<FleetConfigRoutes> = {
  Geozones: { soon: 'Geozones' },
  GeozoneCreate: { soon: 'New geozone', options: fromBelow },
  SubUsers: { soon: 'Sub users', options: fromBelow },
  SecurityRules: { soon: 'Security rules', options: fromBelow },
  FuelProfiles: { soon: 'Fuel profiles' },
  DriversList: { soon: 'Drivers' },
  DriverGroups: { soon: 'Driver groups' },
  DriverEdit: { soon: 'Driver', options: fromBelow },
  DriverScoreSettings: { soon: 'Rating Rules' },
  Waypoints: { soon: 'Waypoints' },
};
