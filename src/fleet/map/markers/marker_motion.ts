import type { Coordinate } from '@/platform/map/types';

import type { VehicleRecord } from '../../api/vehicles';

/** Milliseconds: fast vehicles report from far ahead, and a long glide would leave them behind. */
export function glideDuration(speed = 0): number {
  if (speed <= 5) return 2500;
  if (speed <= 30) return 2000 - ((speed - 5) / 25) * 1000;
  if (speed <= 80) return 1000 - ((speed - 30) / 50) * 500;
  return Math.max(200, 500 - ((speed - 80) / 40) * 300);
}

/** Where a marker stands or glides to, and how long it takes to get and to turn there. */
export interface Pose extends Coordinate {
  heading: number;
  glide: number;
  turn: number;
}

const UNMOVED = 0.000001;
const TURN_IN_PLACE = 300;
const LONGEST_TURN = 500;

/** The marker's next pose; the same object when it neither moves nor turns. */
export function nextPose(last: Pose | undefined, place: Coordinate, { dir = 0, spe }: VehicleRecord): Pose {
  if (!last) return { ...place, heading: dir, glide: 0, turn: 0 };
  const hasMoved =
    Math.abs(place.latitude - last.latitude) >= UNMOVED || Math.abs(place.longitude - last.longitude) >= UNMOVED;
  if (hasMoved) {
    const glide = glideDuration(spe);
    return { ...place, heading: dir, glide, turn: Math.min(glide, LONGEST_TURN) };
  }
  return dir === last.heading ? last : { ...last, heading: dir, turn: TURN_IN_PLACE };
}
