import { isRecord, list, parseJson } from '@/core/server/read';
import { authApi, readPartnerAccount, untilNextTurn, type PartnerAccount } from '@/core/session/auth_api';
import { useLoad } from '@/core/state/load';
import { storage } from '@/platform/storage';

/** Shared with the choice of an account to work in, which alone keeps the time of its own reading beside it. */
const KEPT_AS = 'torvane_partner_accounts';

async function keptAccounts(): Promise<PartnerAccount[]> {
  const stored = parseJson(await storage.get(KEPT_AS).catch(() => null));
  return list(stored).filter(isRecord).map(readPartnerAccount);
}

async function fetchAccounts(): Promise<PartnerAccount[]> {
  const isSignedIn = untilNextTurn();
  const accounts = await authApi.listPartnerAccounts();
  // What a sign-out has just removed must not come back. The credentials in the rows are never kept.
  if (accounts.length && isSignedIn()) {
    const stored = JSON.stringify(accounts.map((account) => ({ ...account, tk: undefined })));
    void storage.set(KEPT_AS, stored).catch(() => {});
  }
  return accounts;
}

/** The partner's clients: those of the last time at once, then what the server says. An empty answer is none. */
export function useClientAccounts(isPartner: boolean) {
  const kept = useLoad(isPartner ? 'kept clients' : null, keptAccounts);
  const fetched = useLoad(isPartner ? 'clients' : null, fetchAccounts);
  const known = [fetched.data, kept.data].find((accounts) => accounts?.length);
  return { ...fetched, data: known ?? fetched.data };
}
