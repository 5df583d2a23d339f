import { finderAsTyped } from '@/core/text/finder';
import { table } from '@/core/text/table';
import { compareNames } from '@/kit/values/order';

import type { VehicleRecord } from '../api/vehicles';
import { hasStatus } from '../shared/status_filter';
import { isInAlarm } from '../shared/vehicle_status';

export const FILTERS = ['all', 'moving', 'stopped', 'alarm', 'offline'] as const;
export type StatusFilter = (typeof FILTERS)[number];

/** One vehicle can pass several filters. */
export function matchStatus(vehicle: VehicleRecord, filter: StatusFilter): boolean {
  if (filter === 'all') return true;
  return filter === 'alarm' ? isInAlarm(vehicle) : hasStatus(vehicle, filter);
}

export function countFilters(vehicles: readonly VehicleRecord[]): Record<StatusFilter, number> {
  const counts = { all: 0, moving: 0, stopped: 0, alarm: 0, offline: 0 };
  for (const vehicle of vehicles) {
    for (const filter of FILTERS) if (matchStatus(vehicle, filter)) counts[filter]++;
  }
  return counts;
}

/** Alarms come first, then what moves, what stands, and the rest. */
const places = table<number>({
  trk_playb: 0,
  trk_pauseb: 0,
  trk_play: 1,
  trk_pause: 2,
});

const placeOf = ({ spcss = '' }: VehicleRecord) => places[spcss] ?? 3;

let ranks: ReadonlyMap<string, number> = new Map();

/**
 * Comparing names in the user's order is slow on phones, and the list is put in order every two seconds: names are
 * compared when there is a new one, their ranks every time.
 */
function rankNames(vehicles: readonly VehicleRecord[]) {
  if (!vehicles.every(({ tag = '' }) => ranks.has(tag))) {
    const names = [...new Set(vehicles.map(({ tag = '' }) => tag))].sort(compareNames);
    ranks = new Map(names.map((name, rank) => [name, rank]));
  }
  return ranks;
}

export function inListOrder(vehicles: readonly VehicleRecord[]): VehicleRecord[] {
  const rankOf = rankNames(vehicles);
  return vehicles
    .map((vehicle) => ({ vehicle, place: placeOf(vehicle) * rankOf.size + rankOf.get(vehicle.tag ?? '')! }))
    .sort((one, other) => one.place - other.place)
    .map(({ vehicle }) => vehicle);
}

/** The vehicles that pass the filter and whose name, driver or address holds the text as typed. */
export function findVehicles(vehicles: readonly VehicleRecord[], filter: StatusFilter, search: string) {
  const isFound = finderAsTyped(search);
  return vehicles.filter((vehicle) => matchStatus(vehicle, filter) && isFound(vehicle.tag, vehicle.drv, vehicle.loc));
}
