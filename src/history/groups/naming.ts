import { changeRecord, recordMaker } from '@/core/state/record_writes';

import { createGroup, loadVehicleTree, renameGroup, type VehicleSettingsGroup } from '../api/vehicle_settings';

/**
 * Gives what names a group, or makes a new one: once, however often that is tried. Take it when the dialog opens. Where an
 * answer is lost, the groups of by then tell whether it has worked.
 */
export function groupNamer(known: readonly VehicleSettingsGroup[], group?: VehicleSettingsGroup) {
  const make = recordMaker(list, known.map(asRecord));
  return async (name: string) => {
    if (group) await rename(group.oid, name, group.text);
    else await make({ name }, create, ({ id }) => rename(id, name));
  };
}

const create = ({ name }: { name: string }) => createGroup(name);

const rename = (id: number, name: string, before?: string) =>
  changeRecord({
    of: id,
    was: { name: before },
    edited: { name },
    read: async () => (await list()).find((group) => group.id === id),
    send: (record, now) => renameGroup(id, now.name ?? '', record.name),
  });

const list = async () => (await loadVehicleTree()).map(asRecord);
const asRecord = ({ oid, text }: VehicleSettingsGroup) => ({ id: oid, name: text });
