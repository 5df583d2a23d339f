/** A calibration table is in the order of its readings, as the server's list is. */
import type { CalibrationPoint } from '../api/calibration';

export const pointText = ({ sensor_value, volume_liters }: CalibrationPoint) => `${sensor_value} → ${volume_liters} L`;

/** Some sensors give volts, others thousands; their last decimals are noise. */
export const readingText = (reading: number) => String(Number(reading.toFixed(Math.abs(reading) < 100 ? 2 : 0)));

/** More in the tank never lowers the reading: one of the two points was measured or typed wrongly. */
export const fallsAt = (points: readonly CalibrationPoint[], position: number) =>
  position > 0 && points[position]!.volume_liters < points[position - 1]!.volume_liters;

/** The lowest and the highest reading; undefined where there are no two. */
export const endsOf = (points: readonly CalibrationPoint[] = []) =>
  points.length > 1 ? { low: points[0]!, high: points.at(-1)! } : undefined;
