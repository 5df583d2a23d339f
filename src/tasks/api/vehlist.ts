/** The vehicles of a task, which the server keeps as one text: "*12|Truck 7|0|North|0*,*15|Van 2|980|North|1*". */
import { integer } from '@/core/server/read';
import { getVehiclesTree, type VehicleTreeNode } from '@/fleet/api/vehicles';

export interface TaskVehicle {
  id: number;
  /** The vehicle's name. */
  tag: string;
  /** Kilometres. */
  odometer: number;
  /** The name of its group. */
  group: string;
  /** Its part of the task is done. */
  done: boolean;
}

/** Nothing can be escaped there, so what would end a field in a name becomes a blank. */
const writable = (name: string) => name.replace(/[|,*]/g, ' ');

export const buildVehlist = (vehicles: readonly TaskVehicle[]) =>
  vehicles
    .map(({ id, tag, odometer, group, done }) =>
      ['*', [id, writable(tag), odometer, writable(group), Number(done)].join('|'), '*'].join(''),
    )
    .join(',');

export function parseVehlist(vehlist: string): TaskVehicle[] {
  // Others write commas into names: only where each item has its stars can those be told from the ones between items.
  const pieces = vehlist.trim().startsWith('*') ? vehlist.split(/\*\s*,\s*\*/) : vehlist.split(',');
  return pieces.flatMap((piece) => {
    const fields = piece
      .trim()
      .replace(/^\*|\*$/g, '')
      .split('|');
    const [vehicle, tag = '', odometer = '', group = '', done] = fields;
    const id = integer(vehicle, undefined);
    if (id === undefined || done === undefined) return [];
    return { id, tag, odometer: Number.parseFloat(odometer) || 0, group, done: done.trim() === '1' };
  });
}

export type VehicleMap = ReadonlyMap<number, { tag: string; group: string }>;

/** Names and groups by vehicle id. A vehicle in several groups has the last one. */
export async function getVehicleMap(): Promise<VehicleMap> {
  const vehicles = new Map<number, { tag: string; group: string }>();
  const visit = (node: VehicleTreeNode, above: string) => {
    if (node.leaf && node.oid !== undefined) vehicles.set(node.oid, { tag: node.text, group: above });
    const group = node.leaf ? above : node.text || above;
    node.children?.forEach((child) => visit(child, group));
  };
  const root = await getVehiclesTree({ checkbox: true });
  root?.children?.forEach((child) => visit(child, child.text));
  return vehicles;
}
