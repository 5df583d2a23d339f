import { listPartnerAccounts, keptPartnerAccounts } from '@/core/session/partner_accounts';
import { useLoad } from '@/core/state/load';

/** The partner's clients: those of the last time at once, then what the server says. An empty answer changes nothing. */
export function useClientAccounts(isPartner: boolean) {
  const kept = useLoad(isPartner ? 'kept clients' : null, keptPartnerAccounts);
  const fetched = useLoad(isPartner ? 'clients' : null, async () => {
    const accounts = await listPartnerAccounts();
    return accounts.length ? accounts : keptPartnerAccounts();
  });
  return { ...fetched, data: fetched.data ?? kept.data };
}
