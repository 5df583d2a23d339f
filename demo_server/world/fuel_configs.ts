/*
 * Decides which vehicles of an account have a fuel sensor, how it is configured and what is noted
 * about its installation. The first request for a fleet works this out from each vehicle's place
 * in the list and its index; `refit` then replaces entries in that same map, and `fittedWith`
 * reads them. Entries are found by the vehicle object itself, so a copy of a vehicle finds
 * nothing.
 */
import { dateText } from './clock';
import { DAY } from './days';
import type { Vehicle } from './fleet_types';
import { fitting } from './fuel_profiles';
import { LARGE } from './accounts';
import { perAccount } from './kept';
import { between, chance } from './random';
import type { Fleet } from './world';

/**
 * Defaults, split by kind of value; `FuelConfig` takes its fields and their types from these three
 * objects.
 */
export const CONFIG_NUMBERS = {
  vehicle_profile_id: 0,
  tank1_profile_id: 0,
  tank1_sensor_id: 0,
  tank1_coefficient: 1,
  tank2_profile_id: 0,
  tank2_sensor_id: 0,
  tank2_coefficient: 1,
  gps_consumption_factor: 0,
  smoothing_window: 5,
  refill_threshold_pct: 10,
  loss_threshold_pct: 10,
  alarm_low_level_pct: 20,
  alarm_critical_level_pct: 10,
};
export const CONFIG_TEXTS = {
  tank1_io_channel: '',
  tank2_io_channel: '',
  obd_fuel_pid: '',
  can_fuel_message_id: '',
  smoothing_method: 'ewma',
  alert_emails: '',
  alert_phones: '',
};
export const CONFIG_SWITCHES = {
  obd_enabled: 0,
  can_enabled: 0,
  gps_consumption_enabled: 0,
  alert_on_refill: 1,
  alert_on_loss: 1,
  alert_on_theft: 1,
  alert_on_low_level: 1,
  alert_email_enabled: 0,
  alert_sms_enabled: 0,
};

export type FuelConfig = typeof CONFIG_NUMBERS & typeof CONFIG_TEXTS & typeof CONFIG_SWITCHES;

export interface Fitted {
  /** A sensor is built in, configured or not. */
  meter: boolean;
  /**
   * Absent when no configuration exists, even if `meter` is true.
   */
  config?: FuelConfig;
  /** Its readings count from then on. */
  since: number;
  install_ref: string;
  install_notes: string;
  installed_by: string;
  installed_at: string;
}

const NONE: Fitted = { meter: false, since: 0, install_ref: '', install_notes: '', installed_by: '', installed_at: '' };

/** Three in four have a configured sensor; of a fleet of thousands one in six, which are five hundred. */
const fittedOf = perAccount(({ account, vehicles, world }) => {
  const isConfigured = (index: number) => (account.id === LARGE ? index % 6 === 0 : index % 4 !== 3);
  return new Map(
    vehicles.map((vehicle, index): [Vehicle, Fitted] => {
      // Of an ordinary fleet's unconfigured vehicles every other one still has a sensor: index 3
      // has one, index 7 has none.
      if (!isConfigured(index)) return [vehicle, { ...NONE, meter: index % 8 === 3 }];
      const fitted = { ...NONE, meter: true, config: configFor(vehicle) };
      // Configured, but with nothing noted about the installation.
      if (index % 7 === 4) return [vehicle, fitted];
      const day = Math.round(between(130, 700, vehicle.vindex, 96));
      const installed_at = dateText(world.began - day * DAY);
      // The remainder keeps the number at four digits, from 1000 to 9999.
      const install_ref = `WO-${installed_at.slice(2, 4)}${String(1000 + (vehicle.vindex % 9000))}`;
      return [vehicle, { ...fitted, install_ref, installed_at, installed_by: 'Levant Partners' }];
    }),
  );
});

function configFor(vehicle: Vehicle): FuelConfig {
  const fits = fitting(vehicle);
  const can = fits.tank1_io_channel === 'CAN1' ? { can_enabled: 1, can_fuel_message_id: '0x18FEFC00' } : {};
  const careful = chance(vehicle.vindex, 97) < 0.2 ? { alarm_low_level_pct: 30, alarm_critical_level_pct: 15 } : {};
  // Later parts win, so the defaults must come first; otherwise their zeros would wipe out the
  // fitted profiles.
  return { ...CONFIG_NUMBERS, ...CONFIG_TEXTS, ...CONFIG_SWITCHES, ...fits, ...can, ...careful };
}

export const fittedWith = (fleet: Fleet, vehicle: Vehicle): Fitted => fittedOf(fleet).get(vehicle) ?? NONE;

/**
 * Stores a merged copy, so the shared `NONE` stays as it is. The merge is shallow: a new `config`
 * replaces the old one whole.
 */
export const refit = (fleet: Fleet, vehicle: Vehicle, changes: Partial<Fitted>) =>
  fittedOf(fleet).set(vehicle, { ...fittedWith(fleet, vehicle), ...changes });
