import { useState } from 'react';

import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { useWrite, type Agree, type WriteOptions } from '@/core/state/write';
import { useVehicles } from '@/fleet/shared/vehicle_provider';

import { loadVehicleTree } from '../api/vehicle_settings';
import { findInGroups } from './entries';

const REASONS = {
  EXISTS: 'This group already exists',
  NOT_EMPTY: 'Move its vehicles to another group first.',
} as const;

/** The account's groups, what a search finds in them, and how they are changed. */
export function useFleetGroups() {
  const { refresh } = useVehicles('refresh');
  const [search, setSearch] = useState('');
  const [asked, setAsked] = useState('');
  const { write, busy } = useWrite({ parallel: true });
  const all = useLoad('groups', () => loadVehicleTree());
  const found = useLoad(asked ? ['found', asked] : null, () => loadVehicleTree(asked));
  const reload = () => {
    all.reload();
    found.reload();
  };

  // Coming back from another screen, such as a vehicle's parameters, shows what was changed there.
  useReloadOnFocus(all);
  useReloadOnFocus(found);

  return {
    groups: all.data,
    /** Narrowed at every letter; the server's own search, which may look further than names, replaces that. */
    shown: search.trim() === asked && found.data ? found.data : findInGroups(all.data ?? [], search),
    search,
    setSearch,
    submitSearch: () => setAsked(search.trim()),
    loading: all.loading || found.loading,
    failed: all.failed ?? found.failed,
    reload,
    busy,
    /** A change shows in the whole application. One of the same key that has not ended is not done again. */
    change: (key: string, work: (agree: Agree) => Promise<void>, options?: WriteOptions<void>) =>
      write(work, {
        key,
        reasons: REASONS,
        ended() {
          reload();
          void refresh();
        },
        ...options,
      }),
  };
}

export type FleetGroups = ReturnType<typeof useFleetGroups>;
