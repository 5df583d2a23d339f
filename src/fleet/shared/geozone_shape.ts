import { number } from '@/core/server/read';
import { TONES } from '@/core/theme/tones';
import type { Coordinate } from '@/platform/map/types';

import { isPlace } from './place';

export type GeozoneShape = { center: Coordinate; radius: number } | { coords: readonly Coordinate[] };

/** An empty text is no 0. */
const read = (part: string) => number(part, NaN);

/** "lat,lng,metres" is a circle, "lat:lng*lat:lng…" a polygon. */
export function parseGeozoneShape(vertex: string): GeozoneShape {
  if (!/[*:]/.test(vertex)) {
    const parts = vertex.split(',').map(read);
    const [latitude = NaN, longitude = NaN, radius = NaN] = parts;
    if (parts.length === 3 && isPlace({ latitude, longitude }) && Number.isFinite(radius) && radius > 0) {
      return { center: { latitude, longitude }, radius };
    }
  }
  const coords = vertex.split('*').flatMap((piece) => {
    const [latitude = NaN, longitude = NaN] = piece.split(':').map(read);
    return isPlace({ latitude, longitude }) ? { latitude, longitude } : [];
  });
  return { coords };
}

/** The text that `parseGeozoneShape` reads: places to a tenth of a metre, corners in their order. */
export function writeGeozoneShape(shape: GeozoneShape): string {
  const joined = ({ latitude, longitude }: Coordinate, by: string) =>
    [latitude, longitude].map((degrees) => degrees.toFixed(6)).join(by);
  if ('coords' in shape) return shape.coords.map((corner) => joined(corner, ':')).join('*');
  return `${joined(shape.center, ',')},${Math.round(shape.radius)}`;
}

/** Where a zone's name stands; undefined when its outline is too short to be drawn. */
export function centreOf(shape: GeozoneShape): Coordinate | undefined {
  if ('center' in shape) return shape.center;
  const { coords } = shape;
  if (coords.length < 3) return undefined;
  const mean = (name: keyof Coordinate) => coords.reduce((sum, coord) => sum + coord[name], 0) / coords.length;
  return { latitude: mean('latitude'), longitude: mean('longitude') };
}

/** The colour at about a fifth of its strength; a colour that isn't six hexadecimal digits gives way to the usual one. */
export const fillOf = (color: string) => `${zoneColor(color)}30`;

export const zoneColor = (color: string) => (/^#[\da-f]{6}$/i.test(color) ? color : TONES.blue);
