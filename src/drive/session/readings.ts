import type { Geozone } from '@/fleet/api/geozones';
import type { VehiclePower, VehicleRecord } from '@/fleet/api/vehicles';
import { placeAt } from '@/fleet/shared/place';

/** Tracking replies may carry the position under either pair of names. */
export const placeOf = ({ lt, lg, lat, lng }: VehicleRecord) => placeAt(lt || lat, lg || lng);

/** In km/h; 0 where none is known. */
export const speedLimit = (zone: Geozone | undefined, record: VehicleRecord | undefined) =>
  zone?.max_speed || record?.maxsp || 0;

/** A receiver that lies still drifts at a few km/h. */
const DRIFT = 5;

/** In km/h; a vehicle that has never reported has −1. */
export function shownSpeed({ spe = 0 }: Partial<VehicleRecord> = {}, isStatic: boolean) {
  return isStatic && spe < DRIFT ? 0 : Math.max(0, spe);
}

/** About how many metres a tracker's position may be off. */
export function trackerAccuracy({ sat = 0, satView = 0 }: VehiclePower = {}) {
  // Some trackers only say whether there is a fix, which a single satellite can't give.
  const satellites = sat === 1 ? Math.max(sat, satView) : sat;
  if (satellites >= 10) return 3;
  if (satellites >= 5) return 10;
  if (satellites >= 3) return 25;
  return satellites >= 1 ? 100 : 999;
}
