import type { VehicleRecord } from '../../api/vehicles';

const MOST = 6;

/** The vehicles whose name or driver's name holds the text as typed, blanks and all. */
export function findVehicles(vehicles: readonly VehicleRecord[], typed: string, most = MOST): VehicleRecord[] {
  const wanted = typed.toLowerCase();
  const found: VehicleRecord[] = [];
  for (const vehicle of vehicles) {
    if (found.length === most) break;
    const { tag = '', drv = '' } = vehicle;
    if (tag.toLowerCase().includes(wanted) || drv.toLowerCase().includes(wanted)) found.push(vehicle);
  }
  return found;
}
