import { inLook, type RouteTable } from '@/core/navigation/route_table';

import { IOT_ACCENT, IOT_GLYPHS } from './kit';

interface OneVehicle {
  vindex?: number;
  tag?: string;
}

export type FuelIotRoutes = {
  FuelDashboard: undefined;
  FuelVehicle: OneVehicle;
  FuelAlerts: undefined;
  IotMenu: undefined;
  FuelSummary: undefined;
  TankGraph: OneVehicle | undefined;
  TankCurve: { tank_profile_id?: number | string } | undefined;
  FuelLog: undefined;
  FuelCharts: undefined;
  IotFleetStatus: undefined;
  IotVehicleConfig: OneVehicle | undefined;
  IotFuelProfiles: undefined;
  IotCalibration: { tank_profile_id?: number | string } | undefined;
  IotInstaller: undefined;
  IotAccessoryInstall: undefined;
  IotObjects: undefined;
  /** `userid`: the client whose it is, where that isn't the one chosen for all these screens. */
  IotObject: OneVehicle & { key: string; model?: string; userid?: number };
  IotCatalog: undefined;
  IotModel: { model: string; vendor?: string };
  IotRules: undefined;
  IotEvents: undefined;
  IotJournal: undefined;
};

const table: RouteTable<FuelIotRoutes> = {
  FuelDashboard: { load: () => import('./dashboard/fuel_dashboard_screen').then((m) => m.FuelDashboardScreen) },
  FuelVehicle: { load: () => import('./dashboard/fuel_vehicle_screen').then((m) => m.FuelVehicleScreen) },
  FuelAlerts: { load: () => import('./dashboard/fuel_alerts_screen').then((m) => m.FuelAlertsScreen) },
  IotMenu: { load: () => import('./menu/iot_menu_screen').then((m) => m.IotMenuScreen) },
  FuelSummary: { load: () => import('./summary/fuel_summary_screen').then((m) => m.FuelSummaryScreen) },
  TankGraph: { load: () => import('./tank_graph/tank_graph_screen').then((m) => m.TankGraphScreen) },
  TankCurve: { load: () => import('./calibration/curve/tank_curve_screen').then((m) => m.TankCurveScreen) },
  FuelLog: { load: () => import('./log/fuel_log_screen').then((m) => m.FuelLogScreen) },
  FuelCharts: { load: () => import('./summary/fuel_charts_screen').then((m) => m.FuelChartsScreen) },
  IotFleetStatus: { load: () => import('./fleet_status/fleet_status_screen').then((m) => m.IotFleetStatusScreen) },
  IotVehicleConfig: {
    load: () => import('./vehicle_config/vehicle_config_screen').then((m) => m.IotVehicleConfigScreen),
  },
  IotFuelProfiles: { load: () => import('./profiles/fuel_profiles_screen').then((m) => m.IotFuelProfilesScreen) },
  IotCalibration: { load: () => import('./calibration/calibration_screen').then((m) => m.IotCalibrationScreen) },
  IotInstaller: { load: () => import('./installer/installer_screen').then((m) => m.IotInstallerScreen) },
  IotAccessoryInstall: {
    load: () => import('./accessories/install/accessory_install_screen').then((m) => m.IotAccessoryInstallScreen),
  },
  IotObjects: { load: () => import('./accessories/objects_screen').then((m) => m.IotObjectsScreen) },
  IotObject: { load: () => import('./accessories/object/object_screen').then((m) => m.IotObjectScreen) },
  IotCatalog: { load: () => import('./accessories/catalog/catalog_screen').then((m) => m.IotCatalogScreen) },
  IotModel: { load: () => import('./accessories/catalog/model_screen').then((m) => m.IotModelScreen) },
  IotRules: { load: () => import('./rules/rules_screen').then((m) => m.IotRulesScreen) },
  IotEvents: { load: () => import('./events/events_screen').then((m) => m.IotEventsScreen) },
  IotJournal: { load: () => import('./events/journal_screen').then((m) => m.IotJournalScreen) },
};

export const fuelIotRoutes = inLook({ accent: IOT_ACCENT, glyph: IOT_GLYPHS.object }, table);
