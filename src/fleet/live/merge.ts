import type { VehicleNews, VehicleRecord } from '../api/vehicle_record';

/** The record with a socket message's news; neither is changed. */
export function mergeWSData(vehicle: VehicleRecord, news: VehicleNews): VehicleRecord {
  const merged: VehicleRecord = { ...vehicle };
  for (const key in news) copyKey(merged, news, key as keyof VehicleNews);
  merged.dtrun = startOfMode(vehicle, news);
  return merged;
}

function copyKey<Key extends keyof VehicleNews>(to: VehicleRecord, from: VehicleNews, key: Key) {
  to[key] = from[key];
}

function startOfMode(vehicle: VehicleRecord, news: VehicleNews) {
  if (!('rmode' in news)) return vehicle.dtrun;
  if (news.dtrun) return news.dtrun;
  const isNewMode = vehicle.rmode !== undefined && vehicle.rmode !== -1 && vehicle.rmode !== news.rmode;
  // Without a start time from the server, the fix that reported the new mode is its start.
  return isNewMode ? news.dt || vehicle.dt : vehicle.dtrun;
}

/** Messages can overtake each other; fixed-width times compare as texts. */
export const isStale = (vehicle: VehicleRecord, news: VehicleNews) =>
  Boolean(vehicle.dt && news.dt && news.dt < vehicle.dt);
