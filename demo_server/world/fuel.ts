import type { Vehicle } from './fleet_types';

export const fuelUsed = (vehicle: Vehicle, km: number) => (km * vehicle.thirst) / 100;
