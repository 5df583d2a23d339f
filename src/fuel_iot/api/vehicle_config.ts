import { isOne, isRecord, number, record, text, type Row } from '@/core/server/read';
import { Refused } from '@/core/server/replies';

import { FUEL, fuelRead, fuelWrite } from './requests';

/** Ids of profiles; 0 is none. */
const PROFILES = [
  'vehicle_profile_id',
  'tank1_profile_id',
  'tank1_sensor_id',
  'tank2_profile_id',
  'tank2_sensor_id',
] as const;

const TEXTS = [
  'tank1_io_channel',
  'tank2_io_channel',
  'obd_fuel_pid',
  'can_fuel_message_id',
  'alert_emails',
  'alert_phones',
] as const;

/** Each with what is sent in place of none. */
export const CONFIG_NUMBERS = {
  tank1_coefficient: 1,
  tank2_coefficient: 1,
  gps_consumption_factor: 0,
  smoothing_window: 5,
  refill_threshold_pct: 10,
  loss_threshold_pct: 10,
  alarm_low_level_pct: 20,
  alarm_critical_level_pct: 10,
} as const;

const FLAGS = [
  'obd_enabled',
  'can_enabled',
  'gps_consumption_enabled',
  'alert_on_refill',
  'alert_on_loss',
  'alert_on_theft',
  'alert_on_low_level',
  'alert_email_enabled',
  'alert_sms_enabled',
] as const;

/** How the server reads one vehicle's fuel, and whom it warns. */
export type VehicleFuelConfig = Record<(typeof PROFILES)[number], number> &
  Record<(typeof TEXTS)[number], string> &
  Record<keyof typeof CONFIG_NUMBERS, number | null> &
  Record<(typeof FLAGS)[number], boolean> & {
    /** A value of `FUEL_ENUMS.smoothing_method`. */
    smoothing_method: string;
  };

const each = <Name extends string, Value>(names: readonly Name[], value: (name: Name) => Value) =>
  Object.fromEntries(names.map((name) => [name, value(name)])) as Record<Name, Value>;

const NUMBERS = Object.keys(CONFIG_NUMBERS) as (keyof typeof CONFIG_NUMBERS)[];

/** Null for a vehicle that has none yet. Anything else that is no configuration fails: saved back, it would be lost. */
export async function getVehicleFuelConfig(vindex: number): Promise<VehicleFuelConfig | null> {
  const { data } = await fuelRead(FUEL.monitoring, 'get_config', { vindex }).catch((failure: unknown) => {
    if (failure instanceof Refused && /no configuration found/i.test(failure.message)) return { data: null };
    throw failure;
  });
  if (isRecord(data)) return readConfig(data);
  // Some servers write an empty record as an empty list.
  if (data === undefined || data === null || (Array.isArray(data) && !data.length)) return null;
  throw new Refused('');
}

const readConfig = (row: Row): VehicleFuelConfig => ({
  ...each(PROFILES, (name) => number(row[name])),
  ...each(TEXTS, (name) => text(row[name])),
  ...each(NUMBERS, (name) => (row[name] === '' ? null : number(row[name], null))),
  ...each(FLAGS, (name) => isOne(row[name])),
  smoothing_method: text(row.smoothing_method),
});

export const saveVehicleFuelConfig = (vindex: number, config: VehicleFuelConfig) =>
  fuelWrite(FUEL.monitoring, 'save_config', {
    vindex,
    ...config,
    ...each(NUMBERS, (name) => config[name] ?? CONFIG_NUMBERS[name]),
    ...each(FLAGS, (name) => (config[name] ? 'on' : '0')),
    smoothing_method: config.smoothing_method || 'ewma',
  });

/** What the vehicle's tracker can do, by name; empty while it is not connected. */
export async function getVehicleCapability(vindex: number): Promise<Row> {
  return record((await fuelRead(FUEL.monitoring, 'capability', { vindex })).data);
}

/** The sensor's reading now, for the eyes of who installs it: a number, a text or a whole record. */
export async function getSensorValue(vindex: number): Promise<unknown> {
  return (await fuelRead(FUEL.monitoring, 'get_sensor_value', { vindex })).data ?? null;
}
