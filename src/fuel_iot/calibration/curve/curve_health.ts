import type { CalibrationPoint } from '../../api/calibration';
import { endsOf, fallsAt } from '../points';

/** What is wrong with a table, so far as it can be told without the tank. */
export interface CurveHealth {
  /** At how many points the volume falls. */
  falls: number;
  /** Between two neighbours lies so much of the range that it was not measured there. */
  hasGap: boolean;
  /** Two points say nothing about the tank's shape. */
  isLine: boolean;
  /** The last point isn't the capacity that the profile states. */
  missesCapacity: boolean;
}

const WIDEST_GAP = 0.34;
const CAPACITY_MARGIN = 1;

/** `capacity` is 0 where none is stated. Nothing can be told of a single point. */
export function healthOf(points: readonly CalibrationPoint[], capacity = 0): CurveHealth | undefined {
  const ends = endsOf(points);
  if (!ends) return undefined;
  const span = ends.high.sensor_value - ends.low.sensor_value;
  const gaps = points.slice(1).map(({ sensor_value }, before) => sensor_value - points[before]!.sensor_value);
  return {
    falls: points.filter((_, position) => fallsAt(points, position)).length,
    hasGap: span > 0 && Math.max(...gaps) / span > WIDEST_GAP,
    isLine: points.length === 2,
    missesCapacity: capacity > 0 && Math.abs(ends.high.volume_liters - capacity) > CAPACITY_MARGIN,
  };
}
