import type { State } from './days';
import type { Vehicle } from './fleet_types';
import { takenBy } from './fuel_thefts';
import { FULLEST, putIn } from './fuel_fillings';

export const fuelUsed = (vehicle: Vehicle, km: number) => (km * vehicle.thirst) / 100;

/** Everything that has left the tank by then, burnt or taken. A drive is filled up for at its end, so `km` may lag. */
const gone = (vehicle: Vehicle, { at }: State, km: number) => fuelUsed(vehicle, km) + takenBy(vehicle, at);

const filled = (vehicle: Vehicle, state: State) => putIn(vehicle.tank, gone(vehicle, state, state.stopKm));

/** Litres in the tank. */
export const fuelOf = (vehicle: Vehicle, state: State) =>
  vehicle.tank * FULLEST + filled(vehicle, state) - gone(vehicle, state, state.km);

/** Litres that were put in between two moments. */
export const refilled = (vehicle: Vehicle, from: State, to: State) => filled(vehicle, to) - filled(vehicle, from);
