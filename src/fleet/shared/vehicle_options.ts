import { getVehiclesTree, type VehicleTreeNode } from '../api/vehicles';

/** What a form offers to choose vehicles from. */
export interface VehicleOption {
  /** The vehicle's index. */
  value: number;
  name: string;
}

export const vehicleOptions = async () => flattenVehicles(await getVehiclesTree());

/** The tree's vehicles without their groups, in its order. */
export function flattenVehicles(root: VehicleTreeNode | null): VehicleOption[] {
  return (root?.children ?? []).flatMap((node) =>
    node.leaf && node.oid ? { value: node.oid, name: node.text || String(node.oid) } : flattenVehicles(node),
  );
}
