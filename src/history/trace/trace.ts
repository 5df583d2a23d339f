import { TONES } from '@/core/theme/tones';
import type { Period } from '@/core/time/periods';
import { getPlaybackPoints, getTrace, type PlaybackPoint, type TripRow } from '@/fleet/api/history';
import { placeAt, placeOf } from '@/fleet/shared/place';
import type { Coordinate } from '@/platform/map/types';

import { tripCoordinates } from './path';

/** What a vehicle did over a period. A trip is known by its position in `trips`; points belong to no trip. */
export interface Trace {
  trips: readonly TripRow[];
  /** Each trip's coordinates. */
  paths: readonly (readonly Coordinate[])[];
  points: readonly PlaybackPoint[];
  /** The points that have a position. */
  track: readonly Coordinate[];
  /** How many coordinates of the track lie at or before each point. */
  reached: Uint32Array;
}

export async function loadTrace(vindex: number, period: Period): Promise<Trace> {
  const { firstDay, from, lastDay, to } = period;
  const [trips, points] = await Promise.all([
    getTrace(vindex, firstDay, from, lastDay, to),
    getPlaybackPoints(vindex, `${firstDay} ${from}:00`, `${lastDay} ${to}:59`),
  ]);
  return readTrace(trips, points);
}

/** Everything that grows with the period is worked out here, once, so that no step of the player does it again. */
export function readTrace(trips: readonly TripRow[], points: readonly PlaybackPoint[]): Trace {
  const track: Coordinate[] = [];
  const reached = new Uint32Array(points.length);
  points.forEach((point, index) => {
    const place = placeOf(point);
    if (place) track.push(place);
    reached[index] = track.length;
  });
  return { trips, points, paths: trips.map(tripCoordinates), track, reached };
}

/** What the map shows first: the trips, hidden ones too, or the points when no trip says where it went. */
export function coordinatesToShow({ paths, track }: Trace): Coordinate[] {
  const found = paths.flat();
  return (found.length ? found : track).filter(({ latitude, longitude }) => placeAt(latitude, longitude));
}

/** Opened on one trip, the others are hidden; a position that this period does not have hides nothing. */
export function hiddenAtFirst(count: number, tripIndex: number | undefined): ReadonlySet<number> {
  const positions = Array.from({ length: count }, (_, position) => position);
  return new Set(
    tripIndex !== undefined && positions.includes(tripIndex) ? positions.filter((other) => other !== tripIndex) : [],
  );
}

const TRIP_COLORS = [
  TONES.blue,
  TONES.green,
  TONES.orange,
  TONES.red,
  TONES.violet,
  '#06b6d4',
  '#ec4899',
  TONES.amber,
  '#10b981',
  '#6366f1',
  '#14b8a6',
  '#f43f5e',
  '#84cc16',
  '#0ea5e9',
  '#a855f7',
  '#e11d48',
] as const;

export const tripColor = (position: number) => TRIP_COLORS[position % TRIP_COLORS.length] ?? TRIP_COLORS[0];
