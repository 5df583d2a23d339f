import { finder } from '@/core/text/finder';

import type { VehicleSettingsGroup } from '../api/vehicle_settings';

/** The vehicles whose registration holds the text, under their groups. */
export function findInGroups(groups: readonly VehicleSettingsGroup[], search: string) {
  if (!search.trim()) return groups;
  const isFound = finder(search);
  return groups
    .map((group) => ({ ...group, children: group.children.filter(({ text }) => isFound(text)) }))
    .filter(({ children }) => children.length > 0);
}
