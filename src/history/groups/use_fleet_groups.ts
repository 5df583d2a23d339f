import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useLoad, whileCurrent } from '@/core/state/current';
import { useRunning } from '@/core/state/running';
import { useVehicles } from '@/fleet/shared/vehicle_provider';

import { loadVehicleTree } from '../api/vehicle_settings';
import { findInGroups } from './entries';

/** The account's groups, what a search finds in them, and how they are changed. */
export function useFleetGroups() {
  const t = useT();
  const { refresh } = useVehicles('refresh');
  const [search, setSearch] = useState('');
  const [asked, setAsked] = useState('');
  const { running, run } = useRunning<string>();
  const all = useLoad('groups', () => loadVehicleTree());
  const found = useLoad(asked ? ['found', asked] : null, () => loadVehicleTree(asked));
  const reload = () => {
    all.reload();
    found.reload();
  };

  // Coming back from another screen, such as a vehicle's parameters, shows what was changed there.
  const isFocused = useIsFocused();
  const readAgain = useEffectEvent(reload);
  useEffect(() => (isFocused ? undefined : () => readAgain()), [isFocused]);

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
    busy: running.length > 0,
    /**
     * Does a change that tells what went wrong; once it is done it shows in the whole application. One of the same name
     * that has not ended is not done again.
     */
    change: (name: string, work: () => Promise<string | undefined>, onDone?: () => void) =>
      run(name, async () => {
        const current = whileCurrent();
        const refused = await work();
        if (!current()) return;
        // Even after a failure: some of it may have been carried out.
        reload();
        void refresh();
        if (refused !== undefined) Alert.alert(t('Error'), t(refused));
        else onDone?.();
      }),
  };
}

export type FleetGroups = ReturnType<typeof useFleetGroups>;
