import { useState } from 'react';

import type { PartnerAccount } from '@/core/session/partner_accounts';
import { useAuth } from '@/core/session/session';
import { useLoad } from '@/core/state/load';

import { fetchAccounts, keptAccounts } from './account_list';

/** The partner's client accounts, at once from the last visit, and the switch into one of them. */
export function useAccountSwitch(onSwitched: () => void) {
  const { switchAccount } = useAuth();
  const [switchingId, setSwitchingId] = useState<number>();
  const [insists, setInsists] = useState(false);
  const kept = useLoad('kept', keptAccounts);
  const isAsked = insists || kept.data?.isFresh === false;
  const fetched = useLoad(isAsked ? 'fetched' : null, fetchAccounts);
  // An answer without accounts is none.
  const known = [fetched.data, kept.data?.accounts].find((accounts) => accounts?.length);

  return {
    accounts: {
      ...fetched,
      data: known ?? fetched.data,
      loading: kept.loading || fetched.loading,
      reload: () => (isAsked ? fetched.reload() : setInsists(true)),
    },
    switchingId,
    async switchTo({ id, nm, psu, tk }: PartnerAccount) {
      if (switchingId !== undefined) return;
      setSwitchingId(id);
      // A stored row has no credential: the server gives it anew.
      const credential = tk ?? (await fetchAccounts().catch(() => [])).find((account) => account.id === id)?.tk;
      const switched = await switchAccount(id, nm, credential, psu > 0 ? psu : undefined).catch(() => false);
      setSwitchingId(undefined);
      if (switched) onSwitched();
    },
  };
}
