import type { GroupedVehicle, VehicleSettingsGroup } from '../api/vehicle_settings';

/** A line of the vehicles' list: the heading of a group, or one of its vehicles. */
export type Entry =
  { group: VehicleSettingsGroup; vehicle?: undefined } | { group?: undefined; vehicle: GroupedVehicle };

/** A closed group shows its heading alone. */
export function entriesOf(groups: readonly VehicleSettingsGroup[], closed: ReadonlySet<number>): Entry[] {
  return groups.flatMap((group): Entry[] => [
    { group },
    ...(closed.has(group.oid) ? [] : group.children.map((vehicle) => ({ vehicle }))),
  ]);
}

export const keyOfEntry = ({ group, vehicle }: Entry) => (group ? group.oid : `${vehicle.groupId}:${vehicle.oid}`);

/** The vehicles whose registration holds the text, under their groups. */
export function findInGroups(groups: readonly VehicleSettingsGroup[], search: string) {
  const wanted = search.trim().toLowerCase();
  if (!wanted) return groups;
  return groups
    .map((group) => ({ ...group, children: group.children.filter(({ text }) => text.toLowerCase().includes(wanted)) }))
    .filter(({ children }) => children.length > 0);
}

export function toggled<T>(set: ReadonlySet<T>, value: T): ReadonlySet<T> {
  const next = new Set(set);
  if (!next.delete(value)) next.add(value);
  return next;
}
