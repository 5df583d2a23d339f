import { whileCurrent } from '@/core/state/current';

import { moveVehicleToGroup } from '../api/vehicle_settings';

/** Moves vehicles one after the other, and stops at the first that is refused or when the account changes. */
export async function moveVehicles(vehicles: readonly number[], groupId: number, onMoved: (vindex: number) => void) {
  const current = whileCurrent();
  for (const vindex of vehicles) {
    if (!current()) return;
    await moveVehicleToGroup(vindex, groupId);
    onMoved(vindex);
  }
}
