/** A tank's calibration table, which turns the raw readings of its sensor into litres. The server does the sums. */
import { fields, number, numberOrNull, rows, text } from '@/core/server/read';

import { FUEL, fuelRead, fuelWrite } from './requests';

export type CalibrationPoint = ReturnType<typeof readPoint>;
const readPoint = fields({
  id: number,
  /** The raw reading, which can be below 0. */
  sensor_value: number,
  volume_liters: number,
  temperature_ref: numberOrNull,
});

export type CalibrationVersion = ReturnType<typeof readVersion>;
const readVersion = fields({
  id: number,
  /** What changed the table. */
  action: text,
  points_count: number,
  created_at: text,
  username: text,
});

export const byReading = (one: CalibrationPoint, other: CalibrationPoint) => one.sensor_value - other.sensor_value;

/** In the order of their readings; points of equal readings stay as the server has them. */
export async function listCalibration(tank_profile_id: number): Promise<CalibrationPoint[]> {
  const reply = await fuelRead(FUEL.calibration, 'list', { tank_profile_id, start: 0, limit: 500 });
  return rows(reply).map(readPoint).sort(byReading);
}

const pointFields = ({ sensor_value, volume_liters, temperature_ref }: Omit<CalibrationPoint, 'id'>) => ({
  sensor_value,
  volume_liters,
  temperature_ref: temperature_ref ?? '',
});

export const addCalibrationPoint = (tank_profile_id: number, point: Omit<CalibrationPoint, 'id'>) =>
  fuelWrite(FUEL.calibration, 'new', { tank_profile_id, ...pointFields(point) });

export const updateCalibrationPoint = (point: CalibrationPoint) =>
  fuelWrite(FUEL.calibration, 'update', { id: point.id, ...pointFields(point) });

export const deleteCalibrationPoint = (id: number) => fuelWrite(FUEL.calibration, 'delete', { id });

export interface LinearTable {
  tank_profile_id: number;
  /** Litres at the full reading. */
  capacity: number;
  min_sensor: number;
  max_sensor: number;
  /** Number of points, both ends included. */
  steps: number;
}

/** Replaces the whole table. */
export const generateCalibration = (table: LinearTable) => fuelWrite(FUEL.calibration, 'generate', { ...table });

/** The litres at a reading; null where the server has no answer. */
export async function interpolateCalibration(tank_profile_id: number, sensor_value: number): Promise<number | null> {
  const reply = await fuelRead(FUEL.calibration, 'interpolate', { tank_profile_id, sensor_value });
  const litres = reply.volume_liters ?? rows(reply)[0]?.volume_liters ?? reply.msg;
  return typeof litres === 'boolean' ? null : number(litres, null);
}

/** The newest first, as the server has them. */
export async function listCalibrationHistory(tank_profile_id: number): Promise<CalibrationVersion[]> {
  const reply = await fuelRead(FUEL.calibrationHistory, 'list', { tank_profile_id, limit: 100 });
  return rows(reply).map(readVersion);
}

export const restoreCalibration = (id: number) => fuelWrite(FUEL.calibrationHistory, 'restore', { id });
