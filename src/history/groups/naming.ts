import { recordMaker } from '@/core/state/record_writes';

import { createGroup, loadVehicleTree, renameGroup, type VehicleSettingsGroup } from '../api/vehicle_settings';

/** Makes a group. Where the answer is lost, it has worked if the name is among the groups that were not there before. */
export function makeGroup(name: string, known: readonly VehicleSettingsGroup[]) {
  const make = recordMaker(async () => (await loadVehicleTree()).map(asRecord), known.map(asRecord));
  const rename = ({ id }: { id: number }) => renameGroup(id, name, name);
  return make({ name }, () => createGroup(name), rename);
}

const asRecord = ({ oid, text }: VehicleSettingsGroup) => ({ id: oid, name: text });
