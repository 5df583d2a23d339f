import type { TextKey } from '@/core/i18n';
import { numberText, readNumber, type NumberLimits } from '@/kit/values/number_text';

import { CONFIG_NUMBERS, getVehicleFuelConfig, type VehicleFuelConfig } from '../api/vehicle_config';

type NumberName = keyof typeof CONFIG_NUMBERS;

/** The configuration as its form holds it: numbers as they are typed. */
export type ConfigFields = Omit<VehicleFuelConfig, NumberName> & Record<NumberName, string>;

/** For a vehicle without a configuration. */
export const NEW_CONFIG: ConfigFields = {
  vehicle_profile_id: 0,
  tank1_profile_id: 0,
  tank1_sensor_id: 0,
  tank1_io_channel: '',
  tank1_coefficient: '1',
  tank2_profile_id: 0,
  tank2_sensor_id: 0,
  tank2_io_channel: '',
  tank2_coefficient: '1',
  obd_enabled: false,
  obd_fuel_pid: '',
  can_enabled: false,
  can_fuel_message_id: '',
  gps_consumption_enabled: false,
  gps_consumption_factor: '',
  smoothing_method: 'ewma',
  smoothing_window: '5',
  refill_threshold_pct: '10',
  loss_threshold_pct: '10',
  alarm_low_level_pct: '20',
  alarm_critical_level_pct: '10',
  alert_on_refill: true,
  alert_on_loss: true,
  alert_on_theft: true,
  alert_on_low_level: true,
  alert_email_enabled: false,
  alert_emails: '',
  alert_sms_enabled: false,
  alert_phones: '',
};

export const NUMBER_LABELS: Record<NumberName, TextKey> = {
  tank1_coefficient: 'Coefficient 1',
  tank2_coefficient: 'Coefficient 2',
  gps_consumption_factor: 'Litres per 100 km',
  smoothing_window: 'Window',
  refill_threshold_pct: 'Refill (%)',
  loss_threshold_pct: 'Loss (%)',
  alarm_low_level_pct: 'Low level (%)',
  alarm_critical_level_pct: 'Critical level (%)',
};

const COEFFICIENT = { min: 0.000001 };
const PERCENT = { min: 0, max: 100 };

export const NUMBER_LIMITS: Record<NumberName, NumberLimits> = {
  tank1_coefficient: COEFFICIENT,
  tank2_coefficient: COEFFICIENT,
  gps_consumption_factor: { min: 0 },
  smoothing_window: { min: 0 },
  refill_threshold_pct: PERCENT,
  loss_threshold_pct: PERCENT,
  alarm_low_level_pct: PERCENT,
  alarm_critical_level_pct: PERCENT,
};

/** Alerts that go nowhere without an address. */
const ALERTS = [
  { by: 'alert_email_enabled', to: 'alert_emails', label: 'Email addresses' },
  { by: 'alert_sms_enabled', to: 'alert_phones', label: 'Phone numbers' },
] as const;

const NUMBERS = Object.keys(CONFIG_NUMBERS) as NumberName[];

/** None for a vehicle that has no configuration yet. */
export async function readFields(vindex: number): Promise<Partial<ConfigFields>> {
  const config = await getVehicleFuelConfig(vindex);
  if (!config) return {};
  const texts = NUMBERS.map((name) => [name, numberText(config[name])] as const);
  return { ...config, ...(Object.fromEntries(texts) as Record<NumberName, string>) };
}

/**
 * Why it can't be saved, and the label of the field: texts for `t`. What the user has left as it was `opened` never holds
 * up the change of another field.
 */
export function lackOf(fields: ConfigFields, opened: ConfigFields): [why: TextKey, where: TextKey] | undefined {
  const isChanged = (name: keyof ConfigFields) => fields[name] !== opened[name];
  const wrong = NUMBERS.find((name) => isChanged(name) && readNumber(fields[name], NUMBER_LIMITS[name]).error);
  if (wrong) return ['Malformed form', NUMBER_LABELS[wrong]];
  return lostAlerts(fields, opened);
}

type Alerts = Pick<VehicleFuelConfig, (typeof ALERTS)[number]['by' | 'to']>;

/** The same for alerts that have no address any more, be it that a colleague has taken the last one off meanwhile. */
export function lostAlerts(fields: Alerts, before: Partial<Alerts>): [why: TextKey, where: TextKey] | undefined {
  const lost = ALERTS.find(
    ({ by, to }) => fields[by] && !fields[to].trim() && (fields[by] !== before[by] || fields[to] !== before[to]),
  );
  return lost && ['This field is required', lost.label];
}

/** What a save sends, with the usual number for a blank one. */
export function configOf(fields: ConfigFields): VehicleFuelConfig {
  // Without limits first: a stored number may be out of them.
  const read = (name: NumberName) =>
    readNumber(fields[name]).value ?? readNumber(fields[name], NUMBER_LIMITS[name]).value ?? CONFIG_NUMBERS[name];
  const numbers = NUMBERS.map((name) => [name, read(name)]);
  return { ...fields, ...(Object.fromEntries(numbers) as Record<NumberName, number>) };
}
