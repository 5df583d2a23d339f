/*
 * Names the fleet configuration screens, the parameters each takes and how each is loaded. Every
 * entry imports its module only when load is called, then picks the screen component out of it by
 * its export name. Renaming or moving a screen therefore has to be followed here.
 */
import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

import type { Driver } from './api/drivers';
import { RULE_ACCENT } from './kit';

/**
 * Undefined stands for a screen that takes no parameters.
 */
export type FleetConfigRoutes = {
  Geozones: undefined;
  /**
   * The geozones page passes center when it knows the place of a vehicle, and nothing otherwise.
   */
  GeozoneCreate: { gid?: number; center?: { lat: number; lng: number } } | undefined;
  SubUsers: undefined;
  SecurityRules: undefined;
  FuelProfiles: undefined;
  DriversList: undefined;
  DriverGroups: undefined;
  /** Without a driver the editor makes a new one. */
  DriverEdit: { driver?: Driver } | undefined;
  DriverScoreSettings: undefined;
  Waypoints: undefined;
};

/**
 * The keys are the names used with navigate, so they must match those of FleetConfigRoutes.
 */
export const fleetConfigRoutes: RouteTable<FleetConfigRoutes> = {
  Geozones: { load: () => import('./geozones/geozones_screen').then((m) => m.GeozonesScreen) },
  GeozoneCreate: {
    load: () => import('./geozones/drawing/geozone_create_screen').then((m) => m.GeozoneCreateScreen),
    options: fromBelow,
  },
  SubUsers: { load: () => import('./sub_users/sub_users_screen').then((m) => m.SubUsersScreen), options: fromBelow },
  SecurityRules: {
    load: () => import('./security_rules/security_rules_screen').then((m) => m.SecurityRulesScreen),
    look: { accent: RULE_ACCENT, glyph: 'problems_alert' },
    options: fromBelow,
  },
  FuelProfiles: { load: () => import('./fuel_profiles/fuel_profiles_screen').then((m) => m.FuelProfilesScreen) },
  DriversList: { load: () => import('./drivers/drivers_list_screen').then((m) => m.DriversListScreen) },
  DriverGroups: { load: () => import('./drivers/groups/driver_groups_screen').then((m) => m.DriverGroupsScreen) },
  DriverEdit: {
    load: () => import('./drivers/editor/driver_edit_screen').then((m) => m.DriverEditScreen),
    options: fromBelow,
  },
  DriverScoreSettings: {
    load: () => import('./drivers/rating/driver_score_settings_screen').then((m) => m.DriverScoreSettingsScreen),
  },
  Waypoints: { load: () => import('./waypoints/waypoints_screen').then((m) => m.WaypointsScreen) },
};
