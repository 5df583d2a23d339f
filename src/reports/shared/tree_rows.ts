import type { Finder } from '@/core/text/finder';
import { collectLeafOids, type VehicleTreeNode } from '@/fleet/api/vehicles';

export interface TreeRow {
  /** Its path: what is open is remembered by it. */
  key: string;
  depth: number;
  node: VehicleTreeNode;
  /** What a press on it selects. */
  oids: readonly number[];
}

/** A group with matching members shows only those; one that matches by its name alone shows all of them. */
export function pruneTree(node: VehicleTreeNode, isFound: Finder): VehicleTreeNode | undefined {
  const children = node.leaf ? [] : (node.children ?? []).flatMap((child) => pruneTree(child, isFound) ?? []);
  if (children.length) return { ...node, children };
  return isFound(node.text) ? node : undefined;
}

/** The rows below the root, which is not shown. */
export function treeRows(root: VehicleTreeNode | undefined, isOpen: (key: string) => boolean): TreeRow[] {
  const rows: TreeRow[] = [];
  const add = (parent: VehicleTreeNode, parentKey: string, depth: number) =>
    parent.children?.forEach((node, position) => {
      const key = `${parentKey}/${node.oid ?? position}`;
      rows.push({ key, depth, node, oids: collectLeafOids(node) });
      if (node.children && isOpen(key)) add(node, key, depth + 1);
    });
  if (root) add(root, 'root', 0);
  return rows;
}

/** The keys of what can be opened: on the first level, or on all. */
export const branchKeys = (root: VehicleTreeNode | undefined, deep: boolean) =>
  treeRows(root, () => deep).flatMap(({ key, node }) => (node.children?.length ? key : []));

/** Takes the row's members out when all of them are in, else adds those that are missing. */
export function toggleOids(selected: readonly number[], oids: readonly number[]): number[] {
  const next = new Set(selected);
  const change = oids.every((oid) => next.has(oid)) ? 'delete' : 'add';
  for (const oid of oids) next[change](oid);
  return [...next];
}
