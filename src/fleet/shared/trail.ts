import type { Coordinate } from '@/platform/map/types';

/** The places passed so far. The list only ever grows, and `shown` says how much of it there was at that moment. */
export interface Trail {
  points: readonly Coordinate[];
  shown: number;
}

/** In degrees: about a metre, which is how far a standing vehicle's fixes wander. */
const SAME_PLACE = 0.00001;

/** Takes places in, each in a time that doesn't grow with the trail. */
export class TrailKeeper {
  private readonly points: Coordinate[] = [];
  trail: Trail = { points: this.points, shown: 0 };

  add(place: Coordinate): Trail {
    const last = this.points.at(-1);
    if (!last || !isSame(last, place)) {
      this.points.push(place);
      this.trail = { points: this.points, shown: this.points.length };
    }
    return this.trail;
  }
}

const isSame = (one: Coordinate, other: Coordinate) =>
  Math.abs(one.latitude - other.latitude) < SAME_PLACE && Math.abs(one.longitude - other.longitude) < SAME_PLACE;
