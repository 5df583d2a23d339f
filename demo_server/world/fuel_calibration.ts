/*
 * Builds each account's calibration tables, which turn a sensor's reading into litres, and a
 * history of how each table came about. `points` holds the full tables of all tanks in one list,
 * while a version holds a slice of its own tank's table. Both lookups sort by reading before they
 * interpolate, so points may come in any order, but they must all belong to one tank.
 */
import { DAY } from './days';
import { TANKS } from './fuel_profiles';
import { perAccount } from './kept';

export interface Point {
  id: number;
  tank_profile_id: number;
  sensor_value: number;
  volume_liters: number;
  temperature_ref: number | null;
}

/** A table as one change left it. */
export interface Version {
  id: number;
  tank: number;
  action: string;
  at: number;
  username: string;
  points: Point[];
}

type Pair = readonly [reading: number, litres: number];

/** The first one was measured by somebody who wrote two numbers down the wrong way round. */
// prettier-ignore
const MEASURED: Record<number, readonly Pair[]> = {
  [TANKS.saddle]: [[412, 0], [790, 24], [1165, 61], [1540, 104], [1920, 149], [2300, 196], [2675, 264], [3050, 241], [3430, 318], [3805, 356], [4060, 380]],
  [TANKS.twin]: [[405, 0], [745, 9], [1085, 26], [1430, 47], [1770, 71], [2110, 95], [2450, 119], [2795, 143], [3135, 164], [3475, 181], [3815, 190]],
  [TANKS.bus]: [[310, 0], [765, 21], [1220, 41], [1675, 61], [2130, 81], [2585, 101], [3040, 121], [3495, 141], [3950, 160]],
  [TANKS.van]: [[0.4, 0], [0.9, 5], [1.4, 12], [1.9, 20], [2.4, 29], [2.9, 38], [3.4, 48], [3.9, 58], [4.3, 65], [4.6, 70]],
  [TANKS.car]: [[0, 0], [100, 60]],
  [TANKS.taxi]: [[0.4, 0], [1.2, 8], [3.4, 34], [4.6, 45]],
};

export const calibrationOf = perAccount(({ world, account }) => {
  const points: Point[] = [];
  const versions: Version[] = [];
  for (const [key, pairs] of Object.entries(MEASURED)) {
    const tank = Number(key);
    const table = pairs.map(([sensor_value, volume_liters], index) => {
      const temperature_ref = index === 0 && tank <= TANKS.twin ? 27 : null;
      // Unique while a table has fewer than a hundred points: the third point of tank 2 gets 203.
      return { id: tank * 100 + index + 1, tank_profile_id: tank, sensor_value, volume_liters, temperature_ref };
    });
    points.push(...table);
    // Ids count on across the tanks, so tank 1 gets 10 and 11, and tank 2 gets 22 and 23.
    const change = (action: string, ago: number, upTo: number) => {
      const at = world.began - (ago + tank * 3) * DAY;
      versions.push({
        id: tank * 10 + versions.length,
        tank,
        action,
        at,
        username: account.user,
        points: table.slice(0, upTo),
      });
    };
    // The import lacks the last point, which the second change adds. A table of two points has a
    // single version.
    if (table.length > 2) change('Table imported', 210, table.length - 1);
    change(table.length > 2 ? 'Point added' : 'Table generated', 60, table.length);
  }
  return { points, versions };
});

/**
 * Sorts a copy, because sorting in place would reorder the caller's list.
 */
export const rising = (points: readonly Point[]) => [...points].sort((a, b) => a.sensor_value - b.sensor_value);

/** Litres at a reading: on the line between its neighbours, and those of the last point beyond the ends. */
export function litresAt(points: readonly Point[], reading: number): number | undefined {
  const table = rising(points);
  // For 600 in the saddle tank the neighbours are 412 and 790: 188 / 378 of 24 litres, about 11.9.
  const next = table.findIndex(({ sensor_value }) => sensor_value >= reading);
  const above = table[next];
  const below = table[next - 1];
  if (!above) return table.at(-1)?.volume_liters;
  if (!below) return above.volume_liters;
  const part = (reading - below.sensor_value) / (above.sensor_value - below.sensor_value);
  return below.volume_liters + part * (above.volume_liters - below.volume_liters);
}

/** The reading that a sensor gives for so many litres. */
export function readingOf(points: readonly Point[], litres: number): number | undefined {
  const table = rising(points);
  // Searches in order of reading, not of litres, so where the litres dip the first rise wins: 250
  // litres in the saddle tank lies between 196 and 264, and the point with 241 plays no part.
  const next = table.findIndex(({ volume_liters }) => volume_liters >= litres);
  const above = table[next];
  const below = table[next - 1];
  if (!above || !below) return (above ?? table.at(-1))?.sensor_value;
  const part = (litres - below.volume_liters) / (above.volume_liters - below.volume_liters);
  return below.sensor_value + part * (above.sensor_value - below.sensor_value);
}
