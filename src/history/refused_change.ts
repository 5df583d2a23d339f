import type { GroupResult, StoreResult } from './api/vehicle_settings';

interface Wording {
  /** Where another record has the name already. */
  taken?: string;
  /** Where the server gives no reason in words. */
  fallback?: string;
}

/** Carries a change out. Undefined once the server has confirmed it, else what the user is told: a text for `t`. */
export async function refusedChange(
  change: Promise<GroupResult | StoreResult>,
  { taken = 'This name already exists', fallback = 'Could not save' }: Wording = {},
): Promise<string | undefined> {
  const result = await change.catch(() => undefined);
  if (result?.success) return undefined;
  const said = (result && ('code' in result ? result.code : result.message)) ?? '';
  // The server's marks, such as "_REC_EXISTS_", say nothing to most people.
  if (!/^[A-Z_]*$/.test(said)) return said;
  if (said.includes('RIGHT')) return 'Permission denied';
  if (said.includes('NOT_EMPTY')) return 'Move its vehicles to another group first.';
  return said.includes('EXISTS') ? taken : fallback;
}
