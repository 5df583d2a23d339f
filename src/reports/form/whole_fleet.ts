import { collectLeafOids } from '@/fleet/api/vehicles';

import { TREES } from '../shared/fleet_tree_picker';
import type { Source } from './sources';

/** So many ids fill less than 2 KB of an address; many servers refuse one above 8 KB. */
const FEW = 200;

/**
 * Whether a run may ask for "all" in place of the selected ids. `leaves` are those that the picker saw. A long selection
 * that was restored without it is held against the tree as it is now, since the fleet may have grown; a short one, or
 * one that can't be checked, goes as it is.
 */
export async function isWholeFleet(
  source: Source,
  selection: readonly number[],
  leaves: readonly number[] | undefined,
) {
  if (!leaves && selection.length <= FEW) return false;
  const all = leaves ?? (await TREES[source.kind]({ checkbox: true }).then(collectLeafOids, () => []));
  const selected = new Set(selection);
  return all.length > 0 && all.every((id) => selected.has(id));
}
