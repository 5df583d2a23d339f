/** The ways in which reports gather their rows. Each adds the columns that name the vehicle, driver or trailer. */
import type { Driver, Vehicle } from '../world/fleet_types';
import { driverName, driversIn } from '../world/records';
import type { Trailer } from '../world/trailers';
import type { Column } from './columns';
import type { Draw } from './drawings/shapes';
import { Refusal, type Row, type Run, type Say, type Section } from './types';

/**
 * Counted over all sections of a report: 80,000 rows pass, one more is refused.
 */
const MOST_ROWS = 80_000;

export const tooLarge = (say: Say) =>
  new Refusal(
    say(
      'This report is too large. Select fewer items or a shorter period.',
      'Ce rapport est trop volumineux. Réduisez la sélection ou la période.',
    ),
  );

type Found = Row[] | { rows: Row[]; drawing: Draw };

/**
 * Calls `find` for each subject in order and makes a section of its rows, titled with the name in
 * the `says` column. A subject without rows gets no section, and its drawing is dropped with it.
 */
function gather<T>(run: Run, subjects: T[], says: Column, names: (subject: T) => Row, find: (subject: T) => Found) {
  const sections: Section[] = [];
  let count = 0;
  for (const subject of subjects) {
    const found = find(subject);
    const { rows, drawing } = Array.isArray(found) ? { rows: found, drawing: undefined } : found;
    // Checked after each subject, so a report that is too large stops early instead of gathering
    // everything first.
    if ((count += rows.length) > MOST_ROWS) throw tooLarge(run.say);
    const named = names(subject);
    // Written into the rows themselves, over columns of the same name: `find` must return rows
    // that no other subject shares, and a `driver` it sets for a vehicle is replaced.
    for (const row of rows) Object.assign(row, named);
    if (rows.length) sections.push({ title: String(named[says]), says, rows, drawing });
  }
  return sections;
}

export const vehicleNames = ({ fleet, period }: Run, vehicle: Vehicle): Row => ({
  tag: vehicle.tag,
  group_name: fleet.groups.find(({ id }) => id === vehicle.group)?.name ?? '',
  driver: driverName(fleet, vehicle, period.to),
});

export const byVehicle = (run: Run, find: (vehicle: Vehicle) => Found) =>
  gather(run, run.vehicles, 'tag', (vehicle) => vehicleNames(run, vehicle), find);

/** `find` is given the run of that driver alone, and the vehicles that he drove in its period. */
export function byDriver(run: Run, find: (own: Run, vehicles: Vehicle[], driver: Driver) => Found) {
  // One pair for each driver of each vehicle. If 7 and 8 drove the first vehicle and 7 the second,
  // grouping gives 7 both vehicles and 8 the first.
  const drives = run.vehicles.flatMap((vehicle) => [...driversIn(vehicle, run.period)].map((id) => ({ id, vehicle })));
  const driven = groupBy(drives, ({ id }) => id);
  const names = ({ name, group }: Driver) => ({ driver: name, group_name: groupOf(run, group) });
  return gather(run, run.drivers, 'driver', names, (driver) => {
    // A selected driver who drove nothing in the period still reaches `find`, with an empty list.
    const vehicles = (driven.get(driver.id) ?? []).map(({ vehicle }) => vehicle);
    return find({ ...run, driver: driver.id }, vehicles, driver);
  });
}

export const groupOf = ({ fleet }: Run, group: number) => fleet.driverGroups.find(({ id }) => id === group)?.name ?? '';

export const byTrailer = (run: Run, find: (trailer: Trailer) => Found) =>
  gather(run, run.trailers, 'trailername', ({ name }) => ({ trailername: name }), find);

export const rowsOf = (sections: readonly Section[]) => sections.flatMap(({ rows }) => rows);

/** For reports with a row or two for each vehicle or driver. */
export const inGroups = (sections: Section[]): Section[] =>
  [...groupBy(rowsOf(sections), (row) => String(row.group_name))].map(([title, rows]) => {
    // The old sections and their drawings are gone; only their rows go on. They must already carry
    // `group_name`, as those from `byVehicle` and `byDriver` do.
    return { title, says: 'group_name', rows };
  });

/**
 * The empty title prints no heading, and without rows there is no section either.
 */
export const asOneList = (rows: Row[]): Section[] => (rows.length ? [{ title: '', rows }] : []);

export function groupBy<T, Key>(items: readonly T[], keyOf: (item: T) => Key): Map<Key, T[]> {
  const groups = new Map<Key, T[]>();
  for (const item of items) {
    const key = keyOf(item);
    // `push` returns the new length, which is at least 1, so the right side runs only for a key
    // not met before. A Map keeps the order of insertion, so groups come in the order of their
    // first items.
    if (!groups.get(key)?.push(item)) groups.set(key, [item]);
  }
  return groups;
}
