import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useRef, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { giveUpSignIn } from '@/core/session/auth_api';
import type { PartnerAccount } from '@/core/session/partner_accounts';
import { useAuth } from '@/core/session/session';
import { whileCurrent } from '@/core/state/current';
import { useLoad } from '@/core/state/load';

import { fetchAccounts, keptAccounts } from './account_list';

/** The partner's client accounts, at once from the last visit, and the switch into one of them. */
export function useAccountSwitch(onSwitched: () => void) {
  const t = useT();
  const { switchAccount } = useAuth();
  const [switchingId, setSwitchingId] = useState<number>();
  const [insists, setInsists] = useState(false);
  const kept = useLoad('kept', keptAccounts, { once: true });
  const isAsked = insists || kept.data?.isFresh === false;
  const fetched = useLoad(isAsked ? 'fetched' : null, fetchAccounts);
  // An answer without accounts is none.
  const known = [fetched.data, kept.data?.accounts].find((accounts) => accounts?.length);

  /** True while a switch is out that has not changed anything yet. */
  const isOut = useRef<() => boolean>(() => false);
  const navigation = use(NavigationContext);
  useEffect(() => {
    // Whoever leaves the list goes on working here: the answer would pull them into the other account in the middle of it.
    const giveUp = () => {
      if (isOut.current()) giveUpSignIn();
      isOut.current = () => false;
    };
    const stop = navigation?.addListener('blur', giveUp);
    return () => {
      stop?.();
      giveUp();
    };
  }, [navigation]);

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
      isOut.current = whileCurrent();
      // A stored row has no credential: the server gives it anew.
      const credential = tk ?? (await fetchAccounts().catch(() => [])).find((account) => account.id === id)?.tk;
      const switched =
        isOut.current() && (await switchAccount(id, nm, credential, psu > 0 ? psu : undefined).catch(() => false));
      // Whoever has left the list meanwhile no longer waits for it.
      const hasFailed = !switched && isOut.current();
      isOut.current = () => false;
      setSwitchingId(undefined);
      if (switched) onSwitched();
      else if (hasFailed) Alert.alert(nm, t('Operation failed'));
    },
  };
}
