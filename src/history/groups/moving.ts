import { thisAccount } from '@/core/state/soon';
import { inTurn } from '@/core/state/turns';

import { moveVehicleToGroup } from '../api/vehicle_settings';

/** Moves vehicles one after the other, and stops at the first that is refused or when the account changes. */
export async function moveVehicles(vehicles: readonly number[], groupId: number, onMoved: (vindex: number) => void) {
  const stays = thisAccount();
  for (const vindex of vehicles) {
    await inTurn(vindex, async () => {
      stays();
      await moveVehicleToGroup(vindex, groupId);
    });
    onMoved(vindex);
  }
}
