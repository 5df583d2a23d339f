import type { LoadKey } from '@/core/state/current';

import { useIotScope } from '../api/scope';

/**
 * The key of what is read for the chosen client: `useLoad(useScopeKey(vindex), …)`. With another client all is read anew,
 * nothing of the former one shows, and its late answers are dropped. Null until the device has told which it is.
 */
export function useScopeKey(key: LoadKey = 0): LoadKey {
  const scope = useIotScope();
  return scope && key !== null ? [scope.id, ...[key].flat()] : null;
}
