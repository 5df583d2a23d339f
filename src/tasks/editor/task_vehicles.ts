import { useLoad } from '@/core/state/load';

import { buildVehlist, getVehicleMap, parseVehlist, type TaskVehicle, type VehicleMap } from '../api/vehlist';

export interface TaskVehicles {
  /** Those that the task came with. */
  ids: readonly number[];
  of(ids: readonly number[]): TaskVehicle[];
  /** For the task's `vehlist`: the stored text itself, until other vehicles are chosen. */
  toSave(ids: readonly number[]): string;
  /** Reads their names again if they could not be read. */
  retry(): void;
}

/** The vehicles of a task by their ids: what it says of them, and the names of those that are new to it. */
export function useTaskVehicles(vehlist = ''): TaskVehicles {
  const names = useLoad('vehicle names', getVehicleMap);
  const stored = parseVehlist(vehlist);
  const ids = stored.map(({ id }) => id);
  const of = (chosen: readonly number[]) => vehiclesOf(chosen, stored, names.data);
  return {
    ids,
    of,
    toSave: (chosen) => (chosen.join() === ids.join() ? vehlist : buildVehlist(of(chosen))),
    retry: () => void (names.failed && !names.reading && names.reloadQuietly()),
  };
}

function vehiclesOf(ids: readonly number[], stored: readonly TaskVehicle[], names?: VehicleMap): TaskVehicle[] {
  const known = new Map(stored.map((vehicle) => [vehicle.id, vehicle]));
  return ids.map((id) => {
    const [own, named] = [known.get(id), names?.get(id)];
    return {
      id,
      tag: own?.tag || named?.tag || String(id),
      odometer: own?.odometer ?? 0,
      group: own?.group || named?.group || '',
      done: own?.done ?? false,
    };
  });
}
