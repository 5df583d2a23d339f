import { metresBetween } from '@/fleet/shared/place';

/** In decimal degrees. */
export interface Point {
  lat: number;
  lng: number;
}

/** The corners of "lat:lng*lat:lng…"; none for any other text, a circle's among them. */
export function parseVertices(vertex: string | null | undefined): Point[] {
  if (!vertex?.includes('*') || !vertex.includes(':')) return [];
  const points = vertex.split('*').map((piece) => {
    const [lat, lng] = piece.split(':');
    return { lat: Number(lat), lng: Number(lng) };
  });
  return points.filter(({ lat, lng }) => Number.isFinite(lat + lng));
}

/**
 * Counts the sides that are crossed on the way out. The strict comparisons give each point of a side that two zones share
 * to one of them.
 */
export function pointInPolygon(lat: number, lng: number, points: readonly Point[]): boolean {
  let isInside = false;
  let from = points.at(-1);
  for (const to of points) {
    if (from && from.lng > lng !== to.lng > lng) {
      const crossing = to.lat + ((from.lat - to.lat) * (lng - to.lng)) / (from.lng - to.lng);
      if (lat < crossing) isInside = !isInside;
    }
    from = to;
  }
  return isInside;
}

export const pointInCircle = (lat: number, lng: number, centreLat: number, centreLng: number, radius: number) =>
  metresApart({ lat, lng }, { lat: centreLat, lng: centreLng }) <= radius;

export const metresApart = (from: Point, to: Point) =>
  metresBetween({ latitude: from.lat, longitude: from.lng }, { latitude: to.lat, longitude: to.lng });

/** A little less than a degree of latitude has, so that nothing at the edge is left out. */
const METRES_PER_DEGREE = 111_194;

/** Whatever differs by more degrees of latitude is farther away. It spares most of a long list the exact distance. */
export const latitudeWithin = (metres: number) => metres / METRES_PER_DEGREE;
