import { useEffect, useState } from 'react';

import type { PartnerAccount } from '@/core/session/auth_api';
import { useAuth } from '@/core/session/session';
import { whileCurrent } from '@/core/state/current';

import { fetchAccounts, loadAccountsWithCache } from './account_list';

/** The partner's client accounts, at once from the last visit, and the switch into one of them. */
export function useAccountSwitch(onSwitched: () => void) {
  const { user, switchAccount } = useAuth();
  const [accounts, setAccounts] = useState<PartnerAccount[]>([]);
  const [loadedFor, setLoadedFor] = useState<number>();
  const [refreshing, setRefreshing] = useState(false);
  const [switchingId, setSwitchingId] = useState<number>();
  const accountId = user?.accid;

  useEffect(() => {
    if (!accountId) return;
    let open = true;
    const current = whileCurrent();
    const wanted = () => open && current();
    const show = (shown: PartnerAccount[]) => {
      setAccounts(shown);
      setLoadedFor(accountId);
    };
    void loadAccountsWithCache(wanted, show).then(() => wanted() && setLoadedFor(accountId));
    return () => {
      open = false;
    };
  }, [accountId]);

  const fetchAgain = async () => {
    const fetched = await fetchAccounts(whileCurrent()).catch(() => undefined);
    if (fetched) setAccounts(fetched);
    return fetched;
  };

  return {
    accounts,
    loading: loadedFor !== accountId,
    refreshing,
    switchingId,
    async refresh() {
      setRefreshing(true);
      await fetchAgain();
      setRefreshing(false);
    },
    async switchTo(account: PartnerAccount) {
      if (switchingId !== undefined) return;
      setSwitchingId(account.id);
      // A stored row has no credential: the server gives it anew.
      const credential = account.tk ?? (await fetchAgain())?.find(({ id }) => id === account.id)?.tk;
      const subUser = account.psu > 0 ? account.psu : undefined;
      const switched = await switchAccount(account.id, account.nm, credential, subUser).catch(() => false);
      setSwitchingId(undefined);
      if (switched) onSwitched();
    },
  };
}
