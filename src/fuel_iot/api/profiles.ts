/** The catalogues of hardware that vehicles' fuel configurations point to. They are the signed-in account's own. */
import type { Fields } from '@/core/server/http';
import { fields, isOne, number, rows, text } from '@/core/server/read';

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

export type VehicleFuelProfile = ReturnType<typeof readVehicleProfile>;
const readVehicleProfile = fields({
  id: number,
  name: text,
  description: text,
  vehicle_type: text,
  fuel_type: text,
  tank_count: (value) => number(value) || 1,
  primary_source: text,
  secondary_source: text,
  consumption_method: text,
});

export type TankProfile = ReturnType<typeof readTankProfile>;
const readTankProfile = fields({
  id: number,
  name: text,
  manufacturer: text,
  model: text,
  shape: text,
  /** Litres, as are the next two. */
  capacity_liters: number,
  usable_capacity: number,
  reserve_liters: number,
  sensor_type: text,
  calibration_type: text,
});

export type SensorProfile = ReturnType<typeof readSensorProfile>;
const readSensorProfile = fields({
  id: number,
  name: text,
  manufacturer: text,
  model: text,
  technology: text,
  output_type: text,
  output_min: number,
  output_max: number,
  precision_percent: number,
  response_time_ms: number,
  temperature_compensation: isOne,
  io_ref_code: text,
});

const listed = async (plug: Plug) => rows(await fuelRead(plug, 'list', { start: 0, limit: 500 }));

const saved = (plug: Plug, id: number, profile: Fields) =>
  id ? fuelWrite(plug, 'update', { id, ...profile }) : fuelWrite(plug, 'new', profile);

export const listVehicleProfiles = async () => (await listed(FUEL.vehicleProfiles)).map(readVehicleProfile);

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

export const listTankProfiles = async () => (await listed(FUEL.tankProfiles)).map(readTankProfile);

export const saveTankProfile = ({ id, ...profile }: TankProfile) =>
  saved(FUEL.tankProfiles, id, {
    ...profile,
    shape: profile.shape || 'rectangular',
    sensor_type: profile.sensor_type || 'resistive',
    calibration_type: profile.calibration_type || 'linear',
  });

export const deleteTankProfile = (id: number) => fuelWrite(FUEL.tankProfiles, 'delete', { id });

export const listSensorProfiles = async () => (await listed(FUEL.sensorProfiles)).map(readSensorProfile);

export const saveSensorProfile = ({ id, ...profile }: SensorProfile) =>
  saved(FUEL.sensorProfiles, id, {
    ...profile,
    technology: profile.technology || 'analog',
    output_type: profile.output_type || 'voltage',
    temperature_compensation: profile.temperature_compensation ? 'on' : '0',
  });

export const deleteSensorProfile = (id: number) => fuelWrite(FUEL.sensorProfiles, 'delete', { id });
