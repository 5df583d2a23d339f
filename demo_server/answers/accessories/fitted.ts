import { lastHeard, stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { chance } from '../../world/random';
import type { Fleet } from '../../world/world';
import { modelNamed } from './models';
import type { Model, Values } from './types';

/** One accessory on a vehicle. */
export interface Accessory {
  key: string;
  vehicle: Vehicle;
  model: Model;
  label: string;
  deviceid: string;
  simulated: boolean;
  /** A simulated one stays as the vehicle was then. */
  made: number;
  /** What commands and the simulator changed in its state. */
  set: Values;
}

const LINKS = {
  heavy: ['CAN', 'RS485', 'BLE', '1WIRE'],
  light: ['BLE', 'RS485', '1WIRE', 'ANALOG', 'DIGITAL'],
};

/** Those of the vehicle's tracker. */
export const linksOf = ({ type }: Vehicle) => LINKS[type === 'Truck' || type === 'Bus' ? 'heavy' : 'light'];

/** The link over which an accessory reaches the vehicle's tracker, if there is one. */
export const linkTo = (vehicle: Vehicle, { links }: Model) => links.find((link) => linksOf(vehicle).includes(link));

export const isConnected = (vehicle: Vehicle, now: number) => lastHeard(vehicle, now) === now;

export function stateOf(fleet: Fleet, { vehicle, model, simulated, made, set }: Accessory, now: number): Values {
  if (!simulated && vehicle.silentFrom === 0) return {};
  const state = stateAt(vehicle, simulated ? made : lastHeard(vehicle, now));
  const read = model.properties.map((property) => [property.id, property.read({ fleet, vehicle, state })]);
  return { ...Object.fromEntries(read), ...set };
}

/**
 * Accessories of the main demonstration that a test can rely on: 101 is connected, 103 has been silent for days, and the
 * one with "sim" in its key is simulated.
 */
const CAST: readonly (readonly [vindex: number, name: string, model: string, label: string])[] = [
  [101, 'tank', 'SL-200', 'Main tank'],
  [101, 'driver', 'KD-1', 'Driver’s key'],
  [103, 'tank', 'CF-4', 'Engine fuel'],
  [103, 'load', 'AX-20', 'Axles'],
  [104, 'tank', 'SL-200', 'Main tank'],
  [106, 'box', 'IO-4', 'Beacon and lock'],
  [106, 'camera', 'VX-2', 'Dashboard'],
  [106, 'sim', 'N3 Cold', 'Trial in the cool box'],
  [107, 'door', 'DS-M', 'Rear door'],
  [108, 'tank', 'CF-4', 'Engine fuel'],
  [108, 'load', 'AX-20', 'Axles'],
];

/** What else is fitted, by the sort of vehicle; not every one has it. */
const USUAL: Record<string, readonly (readonly [name: string, model: string, label: string])[]> = {
  Van: [
    ['cargo', 'N3 Cold', 'Cool box'],
    ['door', 'DS-M', 'Rear door'],
  ],
  Truck: [
    ['tank', 'CF-4', 'Engine fuel'],
    ['load', 'AX-20', 'Axles'],
  ],
  Bus: [['driver', 'RC-5', 'Driver’s card']],
  Taxi: [['driver', 'KD-1', '']],
  Car: [['tank', 'SL-10A', '']],
};

/** A large fleet tries them out on its first vehicles. */
const MOST_VEHICLES = 60;

export function fittedTo(fleet: Fleet): Accessory[] {
  const cast = CAST.flatMap(([vindex, name, model, label]) => {
    const vehicle = fleet.byIndex.get(vindex);
    return vehicle ? [accessory(fleet, vehicle, name, model, label)] : [];
  });
  const others = fleet.vehicles.slice(0, MOST_VEHICLES).filter(({ vindex }, place) => {
    const fitted = place === 0 || chance(vindex, 101) < 0.35;
    return fitted && !CAST.some(([taken]) => taken === vindex);
  });
  const usual = others.flatMap((vehicle) =>
    (USUAL[vehicle.type] ?? []).map(([name, model, label]) => accessory(fleet, vehicle, name, model, label)),
  );
  return [...cast, ...usual].sort((a, b) => a.vehicle.vindex - b.vehicle.vindex);
}

function accessory({ world }: Fleet, vehicle: Vehicle, name: string, model: string, label: string): Accessory {
  const found = modelNamed(model);
  if (!found || !linkTo(vehicle, found)) throw new Error(`No "${model}" can be fitted to vehicle ${vehicle.vindex}.`);
  const simulated = name === 'sim';
  const serial = Math.floor(chance(vehicle.vindex, name.length, 102) * 0xffffffff);
  const deviceid = simulated ? '' : serial.toString(16).toUpperCase().padStart(8, '0');
  const key = `${vehicle.vindex}.${name}`;
  return { key, vehicle, model: found, label, deviceid, simulated, made: world.began, set: {} };
}
