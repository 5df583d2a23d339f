import type { Vehicle } from './fleet_types';

/** A tank is filled up to this part of it, when this much has been used. */
const FULL = 0.95;
const REFILL = 0.75;

export const fuelUsed = (vehicle: Vehicle, km: number) => (km * vehicle.thirst) / 100;

/** Litres in the tank at a reading of the odometer. */
export const fuelOf = (vehicle: Vehicle, km: number) =>
  vehicle.tank * FULL - (fuelUsed(vehicle, km) % (vehicle.tank * REFILL));

/** Litres that were put in between two readings of the odometer. */
export function refilled(vehicle: Vehicle, fromKm: number, toKm: number): number {
  const litres = vehicle.tank * REFILL;
  const fillings = (km: number) => Math.floor(fuelUsed(vehicle, km) / litres);
  return (fillings(toKm) - fillings(fromKm)) * litres;
}
