import { numberText, readNumber } from '@/kit/values/number_text';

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

export const NUMBER_LABELS: Record<NumberName, string> = {
  tank1_coefficient: 'Coefficient 1',
  tank2_coefficient: 'Coefficient 2',
  gps_consumption_factor: 'Litres per 100 km',
  smoothing_window: 'Window',
  refill_threshold_pct: 'Refill (%)',
  loss_threshold_pct: 'Loss (%)',
  alarm_low_level_pct: 'Low level (%)',
  alarm_critical_level_pct: 'Critical level (%)',
};

export const NUMBER_LIMITS = { min: 0 };

const NUMBERS = Object.keys(CONFIG_NUMBERS) as NumberName[];

/** None for a vehicle that has no configuration yet. */
export async function readFields(vindex: number): Promise<Partial<ConfigFields>> {
  const config = await getVehicleFuelConfig(vindex);
  if (!config) return {};
  const texts = NUMBERS.map((name) => [name, numberText(config[name])] as const);
  return { ...config, ...(Object.fromEntries(texts) as Record<NumberName, string>) };
}

/** What a save sends, or the label of the first number that is none. */
export function configOf(fields: ConfigFields): { config: VehicleFuelConfig } | { malformed: string } {
  const read = NUMBERS.map((name) => ({ name, ...readNumber(fields[name], NUMBER_LIMITS) }));
  const wrong = read.find(({ error }) => error);
  if (wrong) return { malformed: NUMBER_LABELS[wrong.name] };
  const numbers = Object.fromEntries(read.map(({ name, value }) => [name, value ?? null]));
  return { config: { ...fields, ...(numbers as Record<NumberName, number | null>) } };
}
