import type { Coordinate, Region } from '@/platform/map/types';

import type { VehicleRecord } from '../api/vehicles';
import { placeAt } from './place';

/** Undefined for a vehicle without a fix. */
export function positionOf({ lt, lg }: Pick<VehicleRecord, 'lt' | 'lg'>): Coordinate | undefined {
  return placeAt(lt, lg);
}

export const isSamePlace = (one?: VehicleRecord, other?: VehicleRecord) =>
  one?.lt === other?.lt && one?.lg === other?.lg;

/** Whether a place lies in the part of the map that the information sheet leaves free. */
export function isAboveSheet({ latitude, longitude }: Coordinate, region: Region) {
  const up = latitude - region.latitude;
  const right = Math.abs(longitude - region.longitude);
  return up >= -0.05 * region.latitudeDelta && up <= region.latitudeDelta / 2 && right <= region.longitudeDelta / 2;
}
