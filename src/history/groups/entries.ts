import type { VehicleSettingsGroup } from '../api/vehicle_settings';

/** The vehicles whose registration holds the text, under their groups. */
export function findInGroups(groups: readonly VehicleSettingsGroup[], search: string) {
  const wanted = search.trim().toLowerCase();
  if (!wanted) return groups;
  return groups
    .map((group) => ({ ...group, children: group.children.filter(({ text }) => text.toLowerCase().includes(wanted)) }))
    .filter(({ children }) => children.length > 0);
}
