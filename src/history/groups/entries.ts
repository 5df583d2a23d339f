import { finder } from '@/core/text/finder';

import type { VehicleSettingsGroup } from '../api/vehicle_settings';

/** The registrations of the selected vehicles: of those that are listed now, and of the others. */
export function selectedIn(
  groups: readonly VehicleSettingsGroup[],
  shown: readonly VehicleSettingsGroup[],
  selection: ReadonlySet<number>,
) {
  const listed = new Set(shown.flatMap(({ children }) => children.map(({ oid }) => oid)));
  const selected = groups.flatMap(({ children }) => children).filter(({ oid }) => selection.has(oid));
  const named = (isListed: boolean) =>
    selected.filter(({ oid }) => listed.has(oid) === isListed).map(({ text }) => text);
  return { seen: named(true), hidden: named(false) };
}

/** The vehicles whose registration holds the text, under their groups. */
export function findInGroups(groups: readonly VehicleSettingsGroup[], search: string) {
  if (!search.trim()) return groups;
  const isFound = finder(search);
  return groups
    .map((group) => ({ ...group, children: group.children.filter(({ text }) => isFound(text)) }))
    .filter(({ children }) => children.length > 0);
}
