import { collectLeafOids } from '@/fleet/api/vehicles';

import { TREES } from '../shared/fleet_tree_picker';
import type { Source } from './sources';

/** So many ids fill less than 2 KB of an address; many servers refuse one above 8 KB. */
export const FEW = 200;

/**
 * Whether the selected ones are all that there are. `leaves` are those that the picker saw. A selection that was restored
 * without it is held against the tree as it is now, since the fleet may have grown; one that can't be checked is not all.
 */
export async function isWholeFleet(
  source: Source,
  selection: readonly number[],
  leaves: readonly number[] | undefined,
) {
  const all = leaves ?? (await TREES[source.kind]({ checkbox: true }).then(collectLeafOids, () => []));
  const selected = new Set(selection);
  return all.length > 0 && all.every((id) => selected.has(id));
}
