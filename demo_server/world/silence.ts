import { LARGE } from './accounts';
import { HOUR } from './days';
import type { Vehicle } from './fleet_types';
import { chance } from './random';

const FIRST_CLIENT = 1001;
const SILENT = 0.11;
const LONGEST = 110 * 24;
const LOW_BATTERY = 200;

/**
 * Some of the clients' trackers no longer report: most for hours, a few for months. With a third of them the vehicle's
 * battery ran down. The main demonstration has a cast of its own for this.
 */
export function silenceSome(account: number, vehicles: readonly Vehicle[], now: number) {
  if (account < FIRST_CLIENT && account !== LARGE) return;
  for (const vehicle of vehicles) {
    const { vindex, steady } = vehicle;
    if (steady || chance(vindex, 95) > SILENT) continue;
    // A fleet that is there for measuring shouldn't have its past of months computed for every reply.
    const longest = account === LARGE ? LONGEST / 10 : LONGEST;
    vehicle.silentFrom = now - longest ** chance(vindex, 96) * HOUR;
    if (chance(vindex, 97) < 0.33) vehicle.standing = { code: LOW_BATTERY, from: vehicle.silentFrom - 2 * HOUR };
  }
}
