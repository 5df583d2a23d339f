/** What an installer knows of the hardware: sorts of vehicles, of tanks and of sensors. */
import { perAccount } from './kept';
import type { Vehicle } from './fleet_types';

/**
 * A row of a catalogue. Beyond `id` and `name` the fields differ by catalogue, so a mistyped field
 * name is not caught by the compiler when such a row is read.
 */
export interface Profile {
  id: number;
  name: string;
  [field: string]: string | number;
}

/**
 * The parameter names become the field names of the row, so renaming one changes the data. The
 * tuples keep values that belong together in a fixed order; since all are strings, the compiler
 * would not notice two of them swapped.
 */
const vehicleProfile = (
  id: number,
  name: string,
  description: string,
  [vehicle_type, fuel_type]: [string, string],
  [primary_source, secondary_source, consumption_method]: [string, string, string],
  tank_count = 1,
): Profile => ({
  id,
  name,
  description,
  vehicle_type,
  fuel_type,
  tank_count,
  primary_source,
  secondary_source,
  consumption_method,
});

/**
 * Capacities go from the whole tank to the usable part to the reserve, as in 380, 368, 30.
 */
const tankProfile = (
  id: number,
  name: string,
  [manufacturer, model]: [string, string],
  [shape, sensor_type, calibration_type]: [string, string, string],
  [capacity_liters, usable_capacity, reserve_liters]: [number, number, number],
): Profile => ({
  id,
  name,
  manufacturer,
  model,
  shape,
  sensor_type,
  calibration_type,
  capacity_liters,
  usable_capacity,
  reserve_liters,
});

/**
 * The output range is in the sensor's own unit: 0 to 4095 for the probes, 0.4 to 4.6 for the
 * dashboard sender, 0 to 100 for the CAN bus. The readings in the calibration tables lie within
 * the range of the sensor that `fitting` pairs with the tank.
 */
const sensorProfile = (
  id: number,
  name: string,
  [manufacturer, model]: [string, string],
  [technology, output_type, io_ref_code]: [string, string, string],
  [output_min, output_max, precision_percent, response_time_ms]: [number, number, number, number],
  temperature_compensation = 0,
): Profile => ({
  id,
  name,
  manufacturer,
  model,
  technology,
  output_type,
  io_ref_code,
  output_min,
  output_max,
  precision_percent,
  response_time_ms,
  temperature_compensation,
});

/**
 * These must equal the ids of the rows under `tank` below. They are also the keys of the
 * calibration tables, so a new number here needs a change in both places. No vehicle is fitted
 * with the depot tank.
 */
export const TANKS = { saddle: 1, twin: 2, bus: 3, van: 4, car: 5, taxi: 6, depot: 7 };
/**
 * Likewise the ids of the rows under `sensor`.
 */
const SENSORS = { long: 1, short: 2, float: 3, can: 4 };

/**
 * The rows are made inside the function and not once for the module, so that each run of it yields
 * objects of its own.
 */
export const profilesOf = perAccount(() => ({
  vehicle: [
    vehicleProfile(1, 'Truck, saddle tank', 'Long probe from above', ['heavy', 'diesel'], ['lls', 'can', 'hybrid']),
    vehicleProfile(2, 'Truck, twin tanks', 'A probe in each tank', ['heavy', 'diesel'], ['lls', 'none', 'sensor'], 2),
    vehicleProfile(3, 'City bus', '', ['bus', 'diesel'], ['lls', 'can', 'sensor']),
    vehicleProfile(4, 'Delivery van', 'Also ambulances', ['light', 'diesel'], ['analog', 'gps', 'sensor']),
    vehicleProfile(5, 'Company car', '', ['light', 'gasoline'], ['obd', 'gps', 'calculated']),
    vehicleProfile(
      6,
      'Shared taxi',
      'Reads the sender of the dashboard',
      ['light', 'gasoline'],
      ['analog', 'none', 'sensor'],
    ),
  ],
  tank: [
    tankProfile(1, 'Saddle tank 380 L', ['Hagen', 'ST 380'], ['saddle', 'capacitive', 'lookup_table'], [380, 368, 30]),
    tankProfile(
      2,
      'Side tank 190 L',
      ['Hagen', 'RT 190'],
      ['cylinder_h', 'capacitive', 'lookup_table'],
      [190, 184, 15],
    ),
    tankProfile(
      3,
      'Bus tank 160 L',
      ['Volkar', 'B 160'],
      ['rectangular', 'capacitive', 'lookup_table'],
      [160, 155, 15],
    ),
    tankProfile(4, 'Van tank 70 L', ['Berlan', 'C 70'], ['irregular', 'resistive', 'lookup_table'], [70, 66, 7]),
    tankProfile(5, 'Car tank 60 L', ['Tarona', 'P 60'], ['irregular', 'float', 'linear'], [60, 57, 6]),
    tankProfile(6, 'Taxi tank 45 L', ['Tarona', 'P 45'], ['irregular', 'float', 'lookup_table'], [45, 42, 5]),
    tankProfile(7, 'Depot tank 1000 L', ['', ''], ['cylinder_v', 'ultrasonic', 'lookup_table'], [1000, 960, 50]),
  ],
  sensor: [
    sensorProfile(
      1,
      'Level probe 700 mm',
      ['Jaugeval', 'JP-700'],
      ['digital', 'digital', 'RS232-1'],
      [0, 4095, 1, 1000],
      1,
    ),
    sensorProfile(
      2,
      'Level probe 500 mm',
      ['Jaugeval', 'JP-500'],
      ['digital', 'digital', 'RS232-1'],
      [0, 4095, 1, 1000],
      1,
    ),
    sensorProfile(3, 'Dashboard sender', ['', ''], ['analog', 'voltage', 'AIN1'], [0.4, 4.6, 5, 3000]),
    sensorProfile(4, 'Level from the CAN bus', ['', ''], ['can', 'digital', 'CAN1'], [0, 100, 2, 500]),
  ],
}));

/**
 * Follows the keys above: a catalogue added there is allowed here at once.
 */
export type Catalogue = keyof ReturnType<typeof profilesOf>;

/** The profiles that an installer gives a vehicle. */
export function fitting({ type, vindex }: Vehicle) {
  // The field names are those of `FuelConfig`, whose defaults they overwrite. A profile id of 0
  // stands for no second tank.
  const one = (vehicle: number, tank: number, sensor: number, channel: string) => ({
    vehicle_profile_id: vehicle,
    tank1_profile_id: tank,
    tank1_sensor_id: sensor,
    tank1_io_channel: channel,
    tank2_profile_id: 0,
    tank2_sensor_id: 0,
    tank2_io_channel: '',
  });
  // Must come before the plain truck, which would otherwise take these too. Index 7 gets twin
  // tanks, index 8 a saddle tank.
  if (type === 'Truck' && vindex % 3 === 1) {
    const second = { tank2_profile_id: TANKS.twin, tank2_sensor_id: SENSORS.long, tank2_io_channel: 'RS232-2' };
    // `second` comes last, to replace the zeros that `one` sets for the second tank.
    return { ...one(2, TANKS.twin, SENSORS.long, 'RS232-1'), ...second };
  }
  if (type === 'Truck') return one(1, TANKS.saddle, SENSORS.long, 'RS232-1');
  if (type === 'Bus') return one(3, TANKS.bus, SENSORS.short, 'RS232-1');
  if (type === 'Van') return one(4, TANKS.van, SENSORS.float, 'AIN1');
  if (type === 'Taxi') return one(6, TANKS.taxi, SENSORS.float, 'AIN1');
  // Also catches types not named above. The channel matters elsewhere: `configFor` switches the
  // CAN bus on when it finds `CAN1`.
  return one(5, TANKS.car, SENSORS.can, 'CAN1');
}
