import type { RouteTable } from '@/core/navigation/route_table';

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
  IotObject: OneVehicle & { key: string; model?: string };
  IotCatalog: undefined;
  IotModel: { model: string; vendor?: string };
  IotRules: undefined;
  IotEvents: undefined;
  IotJournal: undefined;
};

export const fuelIotRoutes: RouteTable<FuelIotRoutes> = {
  FuelDashboard: { soon: 'Fuel Dashboard' },
  FuelVehicle: { soon: 'Fuel' },
  FuelAlerts: { soon: 'Fuel alerts' },
  IotMenu: { soon: 'IoT Manager' },
  FuelSummary: { soon: 'Fuel summary' },
  TankGraph: { soon: 'Tank graph' },
  TankCurve: { soon: 'Tank profile' },
  FuelLog: { soon: 'Fuel log' },
  FuelCharts: { soon: 'Consumption graphs' },
  IotFleetStatus: { soon: 'Fleet status' },
  IotVehicleConfig: { soon: 'Vehicle config' },
  IotFuelProfiles: { soon: 'Fuel profiles' },
  IotCalibration: { soon: 'Tank calibration' },
  IotInstaller: { soon: 'Installer console' },
  IotAccessoryInstall: { soon: 'Accessory installation' },
  IotObjects: { soon: 'Connected objects' },
  IotObject: { soon: 'Connected objects' },
  IotCatalog: { soon: 'Accessory catalog' },
  IotModel: { soon: 'Accessory catalog' },
  IotRules: { soon: 'Automation rules' },
  IotEvents: { soon: 'Live events' },
  IotJournal: { soon: 'Rule journal' },
};
