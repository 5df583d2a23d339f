import { latitudeWithin, parseVertices, pointInCircle, pointInPolygon } from './zone_geometry';

/** A zone whose text has been read: a drive tests every zone at each position. */
export interface PreparedZone<Zone> {
  zone: Zone;
  /** No point outside these latitudes and longitudes is in the zone. */
  south: number;
  north: number;
  west: number;
  east: number;
  holds: (lat: number, lng: number) => boolean;
}

/** To be done once for a list of zones. Those without a shape hold no position and are left out. */
export const prepareZones = <Zone extends { vertex: string }>(zones: readonly Zone[]): PreparedZone<Zone>[] =>
  zones.flatMap((zone) => {
    const area = polygon(zone.vertex) ?? circle(zone.vertex);
    return area ? { zone, ...area } : [];
  });

/** The first zone of the list that holds the position. */
export function zoneAt<Zone>(lat: number, lng: number, zones: readonly PreparedZone<Zone>[]): Zone | undefined {
  const found = zones.find(({ south, north, west, east, holds }) => {
    return lat >= south && lat <= north && lng >= west && lng <= east && holds(lat, lng);
  });
  return found?.zone;
}

type Area = Omit<PreparedZone<unknown>, 'zone'>;

function polygon(vertex: string): Area | undefined {
  const points = parseVertices(vertex);
  if (points.length < 3) return undefined;
  const lats = points.map(({ lat }) => lat);
  const lngs = points.map(({ lng }) => lng);
  return {
    south: Math.min(...lats),
    north: Math.max(...lats),
    west: Math.min(...lngs),
    east: Math.max(...lngs),
    holds: (lat, lng) => pointInPolygon(lat, lng, points),
  };
}

/** "lat,lng,metres". It may lie across the meridian where longitudes begin anew, so only its latitudes bound it. */
function circle(vertex: string): Area | undefined {
  const numbers = vertex.includes('*') ? [] : vertex.split(',').map(Number);
  const [centreLat = NaN, centreLng = NaN, radius = NaN] = numbers;
  if (numbers.length !== 3 || !Number.isFinite(centreLat + centreLng + radius)) return undefined;
  const span = latitudeWithin(radius);
  return {
    south: centreLat - span,
    north: centreLat + span,
    west: -Infinity,
    east: Infinity,
    holds: (lat, lng) => pointInCircle(lat, lng, centreLat, centreLng, radius),
  };
}
