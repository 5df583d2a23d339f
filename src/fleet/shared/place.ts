import type { Coordinate } from '@/platform/map/types';

/** Maps end here, short of the poles. */
const LAST_LATITUDE = 85;

/** What counts as a position. Numbers from outside pass here before a map gets them: a browser's fails on others. */
export const isPlace = ({ latitude, longitude }: Coordinate) =>
  Math.abs(latitude) <= LAST_LATITUDE && Math.abs(longitude) <= 180;

/** Undefined for a record without a fix; trackers then send 0. */
export function placeAt(latitude = 0, longitude = 0): Coordinate | undefined {
  const place = { latitude, longitude };
  return latitude && longitude && isPlace(place) ? place : undefined;
}

/** The same for an alarm or a point of a trace. */
export const placeOf = ({ lat, lng }: { lat: number; lng: number }) => placeAt(lat, lng);

const EARTH_RADIUS = 6_371_000;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** As the crow flies; a geozone's radius is measured so, here and by the server. */
export function metresBetween(from: Coordinate, to: Coordinate): number {
  const rise = Math.sin(radians(to.latitude - from.latitude) / 2) ** 2;
  const turn = Math.sin(radians(to.longitude - from.longitude) / 2) ** 2;
  const part = rise + Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * turn;
  return 2 * EARTH_RADIUS * Math.asin(Math.sqrt(Math.min(1, part)));
}
