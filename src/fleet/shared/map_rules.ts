import type { Coordinate, Region } from '@/platform/map/types';

import type { VehicleRecord } from '../api/vehicles';

export type VehicleStatus = 'moving' | 'stopped' | 'offline';

/** A vehicle can have two: one out of reach that was last heard driving is moving and offline. */
const statusRules: Record<VehicleStatus, (vehicle: VehicleRecord) => boolean> = {
  moving: ({ spcss, cnx, spe = NaN }) => spcss === 'trk_play' || (cnx === 1 && spe > 2),
  stopped: ({ spcss, cnx, spe = NaN }) => spcss === 'trk_pause' || (cnx === 1 && spe <= 2),
  offline: ({ spcss, cnx }) => spcss === 'trk_playu' || spcss === 'trk_pauseu' || cnx === 0,
};

export const hasStatus = (vehicle: VehicleRecord, status: VehicleStatus | undefined) =>
  !status || statusRules[status](vehicle);

export function countStatuses(vehicles: readonly VehicleRecord[]): Record<VehicleStatus, number> {
  const counts = { moving: 0, stopped: 0, offline: 0 };
  for (const vehicle of vehicles) {
    if (statusRules.moving(vehicle)) counts.moving++;
    if (statusRules.stopped(vehicle)) counts.stopped++;
    if (statusRules.offline(vehicle)) counts.offline++;
  }
  return counts;
}

/** Undefined for a vehicle that has never had a fix. */
export function positionOf({ lt, lg }: Pick<VehicleRecord, 'lt' | 'lg'>): Coordinate | undefined {
  return lt && lg ? { latitude: lt, longitude: lg } : undefined;
}

export const isSamePlace = (one?: VehicleRecord, other?: VehicleRecord) =>
  one?.lt === other?.lt && one?.lg === other?.lg;

/** Whether a place lies in the part of the map that the information sheet leaves free. */
export function isAboveSheet({ latitude, longitude }: Coordinate, region: Region) {
  const up = latitude - region.latitude;
  const right = Math.abs(longitude - region.longitude);
  return up >= -0.05 * region.latitudeDelta && up <= region.latitudeDelta / 2 && right <= region.longitudeDelta / 2;
}
