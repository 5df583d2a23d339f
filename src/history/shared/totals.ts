/*
 * Boils a list of trips down to one object of figures, and collects the alarms of those trips that
 * are not hidden. totalsOf goes through two small reducers, one that adds a field up and one that
 * finds its highest value.
 */
import type { TripAlarm, TripRow } from '@/fleet/api/history';

/**
 * Fields of another type than number map to never and drop out of the union, so the compiler
 * rejects them as arguments of sum and top.
 */
type Figure = { [Key in keyof TripRow]: TripRow[Key] extends number ? Key : never }[keyof TripRow];

/** A period's figures, over all its trips, hidden ones too. */
export function totalsOf(trips: readonly TripRow[]) {
  const sum = (figure: Figure) => trips.reduce((total, trip) => total + trip[figure], 0);
  // Starting at 0 gives 0 for an empty list, where Math.max without arguments would give
  // -Infinity.
  const top = (figure: Figure) => trips.reduce((highest, trip) => Math.max(highest, trip[figure]), 0);
  return {
    distance: sum('dist'),
    moving: sum('elapRun'),
    stopped: sum('elapStp'),
    topSpeed: top('maxSpeed'),
    averageSpeed: trips.length ? sum('avgSpeed') / trips.length : 0,
    fixes: sum('totalGPS'),
    fuel: fuelUsed(trips, sum('fuelUsed')),
    firstOdometer: trips[0]?.strMileage ?? 0,
    lastOdometer: trips.at(-1)?.stopMileage ?? 0,
    overspeeds: sum('overspeed'),
    engineHours: sum('engineHours'),
    impacts: sum('zImpact'),
    brakings: sum('zBraking'),
    accelerations: sum('zAccel'),
    cornerings: sum('zCornering'),
    idlings: sum('zIdling'),
    topInTown: top('maxspeed_inagglo'),
    topOutOfTown: top('maxspeed_outagglo'),
    speedingsInTown: sum('total_speeding_inagglo'),
    speedingsOutOfTown: sum('total_speeding_outagglo'),
    drivers: [...new Set(trips.map(({ driverName }) => driverName))].filter((name) => !/^\s*\??\s*$/.test(name)),
    alarms: trips.reduce((total, { alarms }) => total + alarms.length, 0),
  };
}

/** The meter is read as a trip ends: between two readings, the first trip is missing. */
function fuelUsed(trips: readonly TripRow[], sum: number) {
  // The sum stands if every trip that covered a distance has its own consumption; that holds for
  // an empty list too.
  if (trips.every((trip) => trip.fuelUsed > 0 || !trip.dist)) return sum;
  // Readings of 100 and 112 give 12. A lone trip has just one reading, so the sum is kept.
  const [first, last] = [trips[0]?.fuelODO ?? 0, trips.at(-1)?.fuelODO ?? 0];
  return trips.length > 1 && first > 0 && last > 0 ? Math.abs(last - first) : sum;
}

/**
 * hidden holds positions in this same list, so the list must not be reordered in between.
 */
export const visibleAlarms = (trips: readonly TripRow[], hidden: ReadonlySet<number>): TripAlarm[] =>
  trips.flatMap(({ alarms }, position) => (hidden.has(position) ? [] : alarms));
