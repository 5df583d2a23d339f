import { listPartnerAccounts, keptPartnerAccounts } from '@/core/session/partner_accounts';
import { useLoad } from '@/core/state/load';

/** The partner's clients: those of the last time at once, then what the server says. An empty answer is none. */
export function useClientAccounts(isPartner: boolean) {
  const kept = useLoad(isPartner ? 'kept clients' : null, keptPartnerAccounts);
  const fetched = useLoad(isPartner ? 'clients' : null, listPartnerAccounts);
  const known = [fetched.data, kept.data].find((accounts) => accounts?.length);
  return { ...fetched, data: known ?? fetched.data };
}
