import { inWords } from '@/core/server/replies';

import type { GroupResult, StoreResult } from '../api/vehicle_settings';

/** Carries a change out. Undefined once the server has confirmed it, else what the user is told: a text for `t`. */
export async function refusedChange(
  change: Promise<GroupResult | StoreResult>,
  { taken = 'This name already exists', fallback = 'Could not save' } = {},
): Promise<string | undefined> {
  const result = await change.catch(() => undefined);
  if (result?.success) return undefined;
  // A code is what is left of an answer without its words.
  const said = result && 'code' in result ? `_${result.code}` : (result?.message ?? '');
  if (said.includes('NOT_EMPTY')) return 'Move its vehicles to another group first.';
  return inWords(said, fallback, taken);
}
