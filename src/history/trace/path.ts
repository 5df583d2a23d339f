import type { TripRow } from '@/fleet/api/history';
import { isPlace, placeOf } from '@/fleet/shared/place';
import type { Coordinate } from '@/platform/map/types';

const POLYLINE_UNIT = 1e-5;

/** Reads a trip's path, which comes as "lat:lng!lat:lng" or as an encoded polyline. */
export function decodePath(path: string | undefined): Coordinate[] {
  if (!path) return [];
  return (path.includes('!') && path.includes(':') ? readPairs(path) : readPolyline(path)).filter(isPlace);
}

/** Where a trip went: its path, or its single fixes when the server sent no path. */
export function tripCoordinates({ path, gps }: Pick<TripRow, 'path' | 'gps'>): Coordinate[] {
  if (path) return decodePath(path);
  return gps.flatMap((fix) => placeOf(fix) ?? []);
}

function readPairs(path: string): Coordinate[] {
  return path.split('!').map((piece) => {
    // A piece without ":" has no longitude, and an empty part reads 0.
    const [latitude = NaN, longitude = NaN] = piece.split(':').map(Number);
    return { latitude, longitude };
  });
}

function readPolyline(path: string): Coordinate[] {
  const coordinates: Coordinate[] = [];
  let at = 0;
  const nextStep = () => {
    let value = 0;
    for (let shift = 0; at < path.length; shift += 5) {
      const chunk = path.charCodeAt(at++) - 63;
      value |= (chunk & 31) << shift;
      if (chunk < 32) break;
    }
    return value & 1 ? ~(value >> 1) : value >> 1;
  };
  let [latitude, longitude] = [0, 0];
  while (at < path.length) {
    latitude += nextStep();
    longitude += nextStep();
    coordinates.push({ latitude: latitude * POLYLINE_UNIT, longitude: longitude * POLYLINE_UNIT });
  }
  return coordinates;
}
