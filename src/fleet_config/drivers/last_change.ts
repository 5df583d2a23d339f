import { useEffect, useEffectEvent } from 'react';

import type { Loaded } from '@/core/state/load';
import { createStore } from '@/core/state/store';

import type { Driver } from '../api/drivers';

/** What the editor did last to a listed driver; without `driver` he was deleted. */
export const lastChange = createStore<{ id: number; driver?: Driver } | undefined>(undefined);

/**
 * For the list from which the editor is opened. It is read anew after a change, but that may come late or not at all, and
 * a driver who is opened meanwhile would show as he was before.
 */
export function useEditorChanges({ change }: Pick<Loaded<readonly Driver[]>, 'change'>) {
  const follow = useEffectEvent(() => {
    const { id, driver } = lastChange.get() ?? {};
    change((rows) => rows.flatMap((row) => (row.id === id ? (driver ?? []) : row)));
  });
  useEffect(() => lastChange.subscribe(() => follow()), []);
}
