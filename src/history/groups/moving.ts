import { whileCurrent } from '@/core/state/current';

import { moveVehicleToGroup } from '../api/vehicle_settings';
import { refusedChange } from '../shared/refused_change';

/**
 * Moves vehicles one after the other, and stops at the first that is refused or when the account changes. Tells what
 * went wrong, undefined when all have moved.
 */
export async function moveVehicles(
  vehicles: readonly number[],
  groupId: number,
  onMoved: (vindex: number) => void,
): Promise<string | undefined> {
  const current = whileCurrent();
  for (const vindex of vehicles) {
    if (!current()) return undefined;
    const refused = await refusedChange(moveVehicleToGroup(vindex, groupId));
    if (refused !== undefined) return refused;
    onMoved(vindex);
  }
  return undefined;
}
