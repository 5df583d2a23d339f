/*
 * Checks the way of a configuration from the server's answer through the form's texts to what a
 * save sends, and which slips `lackOf` holds up. The first test goes through the demo server; the
 * others call the functions directly.
 */
import { useDemoServer } from '@/core/testing';

import { saveVehicleFuelConfig } from '../api/vehicle_config';
import { configOf, lackOf, NEW_CONFIG, readFields, type ConfigFields } from './config_fields';

const server = useDemoServer();
beforeEach(() => server.signIn());

/** What is sent of each field for a vehicle without a configuration, and for one whose configuration has it empty. */
const SENT: Record<string, [fresh: string, empty: string]> = {
  vehicle_profile_id: ['0', '0'],
  tank1_profile_id: ['0', '0'],
  tank1_sensor_id: ['0', '0'],
  tank1_io_channel: ['', ''],
  tank1_coefficient: ['1', '1'],
  tank2_profile_id: ['0', '0'],
  tank2_sensor_id: ['0', '0'],
  tank2_io_channel: ['', ''],
  tank2_coefficient: ['1', '1'],
  obd_enabled: ['0', '0'],
  obd_fuel_pid: ['', ''],
  can_enabled: ['0', '0'],
  can_fuel_message_id: ['', ''],
  gps_consumption_enabled: ['0', '0'],
  gps_consumption_factor: ['0', '0'],
  smoothing_method: ['ewma', 'ewma'],
  smoothing_window: ['5', '5'],
  refill_threshold_pct: ['10', '10'],
  loss_threshold_pct: ['10', '10'],
  alarm_low_level_pct: ['20', '20'],
  alarm_critical_level_pct: ['10', '10'],
  alert_on_refill: ['on', '0'],
  alert_on_loss: ['on', '0'],
  alert_on_theft: ['on', '0'],
  alert_on_low_level: ['on', '0'],
  alert_email_enabled: ['0', '0'],
  alert_emails: ['', ''],
  alert_sms_enabled: ['0', '0'],
  alert_phones: ['', ''],
};

test.each([
  ['a vehicle without a configuration', 0, { success: false, msg: 'no configuration found for 101' }],
  ['a configuration that has every field empty', 1, { success: true, data: { vindex: 101, tank1_coefficient: null } }],
] as const)('%s is saved with the usual values', async (_, column, reply) => {
  // Stands in for the stored configuration: the first case has none, the second has one without
  // values.
  server.reply(({ params }) => params.task === 'get_config', reply);
  // Stored fields go over the new ones. Without a configuration `readFields` gives nothing, so the
  // alerts stay on; an empty configuration overrides them, which is why `SENT` has 'on' in one
  // column and '0' in the other.
  await saveVehicleFuelConfig(101, configOf({ ...NEW_CONFIG, ...(await readFields(101)) }));
  const sent = server.asked(({ params }) => params.task === 'save_config')[0]?.params;
  // `column` is 0 for the fresh values and 1 for the empty ones.
  const expected = Object.entries(SENT).map(([field, values]) => [field, values[column]]);
  expect(sent).toMatchObject({ vindex: '101', ...Object.fromEntries(expected) });
});

test('a number is read as it was typed', () => {
  // The comma is a decimal sign here: '5,000' is 5, not five thousand.
  const typed = { ...NEW_CONFIG, tank1_coefficient: '1,5', loss_threshold_pct: '5,000' };
  expect(configOf(typed)).toMatchObject({ tank1_coefficient: 1.5, loss_threshold_pct: 5 });
});

test.each<[string | undefined, Partial<ConfigFields>]>([
  ['Litres per 100 km', { gps_consumption_factor: '1.2.3' }],
  ['Critical level (%)', { alarm_critical_level_pct: '500' }],
  ['Coefficient 1', { tank1_coefficient: '0' }],
  ['Phone numbers', { alert_sms_enabled: true, alert_phones: ' ' }],
  ['Email addresses', { alert_email_enabled: true }],
  [undefined, { alert_email_enabled: true, alert_emails: 'depot@example.com', refill_threshold_pct: '100' }],
])('%s keeps a slip from being saved, unless it was stored before', (where, slip) => {
  // Measured against `NEW_CONFIG`, each slip is a change. A blank phone number counts as none, and
  // 100 passes because the limits include their ends.
  const fields = { ...NEW_CONFIG, ...slip };
  expect(lackOf(fields, NEW_CONFIG)?.[1]).toBe(where);
  // Now the slip is also in what was opened, and only the channel differs, so nothing holds up the
  // save.
  expect(lackOf({ ...fields, tank1_io_channel: 'AIN2' }, fields)).toBeUndefined();
});
