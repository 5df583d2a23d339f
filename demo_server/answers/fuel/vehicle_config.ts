/*
 * Reads and saves the fuel settings of a vehicle, and tells what its tracker can do and what its
 * sensor sends. Each answer passes through one wrapper that finds the vehicle, so the work itself
 * never meets an unknown one. Saving replaces the fitted configuration, which the other answers
 * then read back. The two live answers also depend on whether the vehicle is connected at this
 * moment.
 */
import type { Answers, Context } from '../../context';
import { dateText } from '../../world/clock';
import { lastHeard, stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { fuelOf } from '../../world/fuel';
import { readingOf } from '../../world/fuel_calibration';
import {
  CONFIG_NUMBERS,
  CONFIG_SWITCHES,
  CONFIG_TEXTS,
  fittedWith,
  refit,
  type FuelConfig,
} from '../../world/fuel_configs';
import { percent } from '../../world/fuel_days';
import { done, no, NOT_ALLOWED, round, tableOf } from './figures';

const onVehicle = (work: (context: Context, vehicle: Vehicle) => unknown) => (context: Context) => {
  const vehicle = context.vehicle('vindex');
  return vehicle ? work(context, vehicle) : no('There is no such vehicle.');
};

const load = onVehicle(({ fleet }, vehicle) => {
  const { config } = fittedWith(fleet, vehicle);
  return config ? { success: true, data: { vindex: vehicle.vindex, ...config } } : no('No configuration found');
});

const save = onVehicle((context, vehicle) => {
  const { params, manages, fleet, now } = context;
  if (!manages) return NOT_ALLOWED;
  const config: Record<string, string | number> = {};
  for (const [field, usual] of Object.entries(CONFIG_NUMBERS)) {
    // A field that is missing or empty takes its default, while a sent "0" counts as a real zero
    // because it is a non-empty string.
    const value = params[field] ? Number(params[field]) : usual;
    // Written as a negation so that NaN is refused along with negative values; value < 0 would let
    // NaN through.
    if (!(value >= 0)) return no(`"${params[field]}" is not a number.`);
    if (field.endsWith('_pct') && value > 100) return no('A threshold lies between 0 and 100 %.');
    config[field] = value;
  }
  for (const [field, usual] of Object.entries(CONFIG_TEXTS)) config[field] = params[field] ?? usual;
  // A switch missing from the request is stored as 0, so a save must send every switch that is to
  // stay on.
  for (const field of Object.keys(CONFIG_SWITCHES)) config[field] = params[field] === 'on' ? 1 : 0;
  const { since, config: old } = fittedWith(fleet, vehicle);
  // The first configuration starts now; later saves keep the earlier start.
  refit(fleet, vehicle, { config: config as FuelConfig, since: old ? since : now });
  return done(vehicle.vindex);
});

const isConnected = ({ now }: Context, vehicle: Vehicle) => lastHeard(vehicle, now) === now;

const capability = onVehicle((context, vehicle) => {
  if (!isConnected(context, vehicle)) return { success: true, data: {} };
  const { meter } = fittedWith(context.fleet, vehicle);
  // The limit is exclusive: a tank of 100 litres gives the smaller set of inputs, one of 101 the
  // larger.
  const heavy = vehicle.tank > 100;
  return {
    success: true,
    data: {
      fuel_sensor: meter ? 'yes' : 'no',
      analog_inputs: heavy ? 4 : 2,
      serial_ports: heavy ? 2 : 1,
      can_bus: heavy || vehicle.can ? 'yes' : 'no',
      obd: heavy ? 'no' : 'yes',
      remote_configuration: 'yes',
    },
  };
});

/** What the sensor sends, so that it gives the same litres in the tank's calibration. */
const sensorValue = onVehicle((context, vehicle) => {
  const { config, meter } = fittedWith(context.fleet, vehicle);
  if (!isConnected(context, vehicle)) return no('The vehicle is not connected.');
  if (!meter) return no('No fuel sensor answers on this vehicle.');
  const litres = fuelOf(vehicle, stateAt(vehicle, context.now));
  const level = round(percent(vehicle, litres));
  // Without a configuration, or on the CAN1 channel, the data is a bare level and not an object
  // with a raw reading.
  if (!config || config.tank1_io_channel === 'CAN1') return { success: true, data: level };
  const table = tableOf(context, config.tank1_profile_id);
  // A second tank takes half of the fuel, so 120 litres are looked up as 60 in the first tank's
  // calibration.
  const inFirst = config.tank2_profile_id ? litres / 2 : litres;
  const data = {
    channel: config.tank1_io_channel,
    raw: round(readingOf(table, inFirst) ?? 0, 2),
    liters: round(inFirst),
  };
  return { success: true, data: { ...data, level, time: dateText(context.now) } };
});

export const configAnswers: Answers = {
  'plug/IotManager/get_config': load,
  'plug/IotManager/save_config': save,
  'plug/IotManager/capability': capability,
  'plug/IotManager/get_sensor_value': sensorValue,
};
