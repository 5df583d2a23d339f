import type { Reading } from './days';
import type { Vehicle } from './fleet_types';
import { takenBy } from './fuel_thefts';
import { FULLEST, putIn } from './fuel_fillings';

export const fuelUsed = (vehicle: Vehicle, km: number) => (km * vehicle.thirst) / 100;

/** Everything that has left the tank by then, burnt or taken. A drive is filled up for at its end, so `km` may lag. */
const gone = (vehicle: Vehicle, { at }: Reading, km: number) => fuelUsed(vehicle, km) + takenBy(vehicle, at);

const filled = (vehicle: Vehicle, reading: Reading) => putIn(vehicle.tank, gone(vehicle, reading, reading.stopKm));

/** Litres in the tank. */
export const fuelOf = (vehicle: Vehicle, reading: Reading) =>
  vehicle.tank * FULLEST + filled(vehicle, reading) - gone(vehicle, reading, reading.km);

/** Litres that were put in between two moments. */
export const refilled = (vehicle: Vehicle, from: Reading, to: Reading) => filled(vehicle, to) - filled(vehicle, from);
