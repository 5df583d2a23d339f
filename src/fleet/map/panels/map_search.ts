import { finderAsTyped } from '@/core/text/finder';

import type { VehicleRecord } from '../../api/vehicles';

const MOST = 6;

/** The vehicles whose name or driver's name holds the text as typed, blanks and all. */
export function findVehicles(vehicles: readonly VehicleRecord[], typed: string, most = MOST): VehicleRecord[] {
  if (!typed.trim()) return [];
  const isFound = finderAsTyped(typed);
  const found: VehicleRecord[] = [];
  for (const vehicle of vehicles) {
    if (found.length === most) break;
    if (isFound(vehicle.tag, vehicle.drv)) found.push(vehicle);
  }
  return found;
}
