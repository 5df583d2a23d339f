/** The catalogues of hardware that vehicles' fuel configurations point to. They are the signed-in account's own. */
import type { Fields } from '@/core/server/http';
import { number, rows, text, type Row } from '@/core/server/read';

import { FUEL, fuelRead, fuelWrite, type Plug } from './requests';

/** The values that these fields can take; the first is the usual one. */
export const FUEL_ENUMS = {
  vehicle_type: ['light', 'heavy', 'bus', 'motorcycle', 'special'],
  fuel_type: ['diesel', 'gasoline', 'lpg', 'cng'],
  primary_source: ['obd', 'can', 'analog', 'gps', 'lls'],
  secondary_source: ['obd', 'can', 'analog', 'gps', 'lls', 'none'],
  consumption_method: ['sensor', 'calculated', 'hybrid'],
  shape: ['cylinder_h', 'cylinder_v', 'rectangular', 'irregular', 'saddle'],
  sensor_type: ['resistive', 'capacitive', 'ultrasonic', 'pressure', 'float'],
  calibration_type: ['linear', 'polynomial', 'lookup_table'],
  technology: ['analog', 'digital', 'can', 'obd', 'ble', 'lora'],
  output_type: ['voltage', 'current', 'frequency', 'resistance', 'digital'],
  smoothing_method: ['none', 'median', 'ewma', 'kalman'],
} as const;

export interface VehicleFuelProfile {
  id: number;
  name: string;
  description: string;
  vehicle_type: string;
  fuel_type: string;
  tank_count: number;
  primary_source: string;
  secondary_source: string;
  consumption_method: string;
}

export interface TankProfile {
  id: number;
  name: string;
  manufacturer: string;
  model: string;
  shape: string;
  /** Litres, as are the next two. */
  capacity_liters: number;
  usable_capacity: number;
  reserve_liters: number;
  sensor_type: string;
  calibration_type: string;
}

export interface SensorProfile {
  id: number;
  name: string;
  manufacturer: string;
  model: string;
  technology: string;
  output_type: string;
  output_min: number;
  output_max: number;
  precision_percent: number;
  response_time_ms: number;
  temperature_compensation: boolean;
  io_ref_code: string;
}

const listed = async (plug: Plug) => rows(await fuelRead(plug, 'list', { start: 0, limit: 500 }));

const saved = (plug: Plug, id: number, fields: Fields) =>
  id ? fuelWrite(plug, 'update', { id, ...fields }) : fuelWrite(plug, 'new', fields);

const texts = <Name extends string>(row: Row, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, text(row[name])])) as Record<Name, string>;

export const listVehicleProfiles = async () =>
  (await listed(FUEL.vehicleProfiles)).map((row): VehicleFuelProfile => ({
    id: number(row.id),
    ...texts(row, 'name', 'description', 'vehicle_type', 'fuel_type'),
    tank_count: number(row.tank_count) || 1,
    ...texts(row, 'primary_source', 'secondary_source', 'consumption_method'),
  }));

export const saveVehicleProfile = ({ id, ...profile }: VehicleFuelProfile) =>
  saved(FUEL.vehicleProfiles, id, {
    ...profile,
    vehicle_type: profile.vehicle_type || 'light',
    fuel_type: profile.fuel_type || 'diesel',
    primary_source: profile.primary_source || 'analog',
    secondary_source: profile.secondary_source || 'none',
    consumption_method: profile.consumption_method || 'sensor',
  });

export const deleteVehicleProfile = (id: number) => fuelWrite(FUEL.vehicleProfiles, 'delete', { id });

export const listTankProfiles = async () =>
  (await listed(FUEL.tankProfiles)).map((row): TankProfile => ({
    id: number(row.id),
    ...texts(row, 'name', 'manufacturer', 'model', 'shape'),
    capacity_liters: number(row.capacity_liters),
    usable_capacity: number(row.usable_capacity),
    reserve_liters: number(row.reserve_liters),
    ...texts(row, 'sensor_type', 'calibration_type'),
  }));

export const saveTankProfile = ({ id, ...profile }: TankProfile) =>
  saved(FUEL.tankProfiles, id, {
    ...profile,
    shape: profile.shape || 'rectangular',
    sensor_type: profile.sensor_type || 'resistive',
    calibration_type: profile.calibration_type || 'linear',
  });

export const deleteTankProfile = (id: number) => fuelWrite(FUEL.tankProfiles, 'delete', { id });

export const listSensorProfiles = async () =>
  (await listed(FUEL.sensorProfiles)).map((row): SensorProfile => ({
    id: number(row.id),
    ...texts(row, 'name', 'manufacturer', 'model', 'technology', 'output_type'),
    output_min: number(row.output_min),
    output_max: number(row.output_max),
    precision_percent: number(row.precision_percent),
    response_time_ms: number(row.response_time_ms),
    temperature_compensation: number(row.temperature_compensation) === 1,
    io_ref_code: text(row.io_ref_code),
  }));

export const saveSensorProfile = ({ id, ...profile }: SensorProfile) =>
  saved(FUEL.sensorProfiles, id, {
    ...profile,
    technology: profile.technology || 'analog',
    output_type: profile.output_type || 'voltage',
    temperature_compensation: profile.temperature_compensation ? 'on' : '0',
  });

export const deleteSensorProfile = (id: number) => fuelWrite(FUEL.sensorProfiles, 'delete', { id });
