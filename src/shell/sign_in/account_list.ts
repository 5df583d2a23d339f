import { isRecord, list, number, parseJson } from '@/core/server/read';
import { authApi, readPartnerAccount, type PartnerAccount } from '@/core/session/auth_api';
import { compareNames } from '@/kit/values/order';
import { storage } from '@/platform/storage';

const ACCOUNTS_KEY = 'torvane_partner_accounts';
const FETCHED_KEY = 'torvane_partner_accounts_ts';
const FRESH_FOR = 300_000;

const byName = (one: PartnerAccount, other: PartnerAccount) => compareNames(one.nm, other.nm);

/** Shows what was fetched last, then what the server says now, unless the former is fresh. Failures change nothing. */
export async function loadAccountsWithCache(wanted: () => boolean, show: (accounts: PartnerAccount[]) => void) {
  const stored = await readStoredAccounts().catch(() => undefined);
  if (stored?.accounts.length && wanted()) show(stored.accounts);
  if (stored?.accounts.length && stored.fresh) return;
  const fetched = await fetchAccounts(wanted).catch(() => undefined);
  if (fetched) show(fetched);
}

/** Stored accounts lack the credentials to switch to them. */
async function readStoredAccounts() {
  const [stored, fetched] = await Promise.all([storage.get(ACCOUNTS_KEY), storage.get(FETCHED_KEY)]);
  const accounts = list(parseJson(stored)).filter(isRecord).map(readPartnerAccount);
  return { accounts: accounts.sort(byName), fresh: Date.now() - number(fetched) < FRESH_FOR };
}

/** Asks the server, and keeps the answer for the next time. An answer without accounts is none. */
export async function fetchAccounts(wanted: () => boolean): Promise<PartnerAccount[] | undefined> {
  const accounts = (await authApi.listPartnerAccounts()).sort(byName);
  if (!accounts.length || !wanted()) return undefined;
  const stored = JSON.stringify(accounts.map((account) => ({ ...account, tk: undefined })));
  void storage
    .set(ACCOUNTS_KEY, stored)
    .then(() => storage.set(FETCHED_KEY, String(Date.now())))
    .catch(() => {});
  return accounts;
}

export function findAccounts(accounts: PartnerAccount[], search: string) {
  if (!search.trim()) return accounts;
  const wanted = search.toLowerCase();
  return accounts.filter(({ nm, id }) => nm.toLowerCase().includes(wanted) || String(id).includes(wanted));
}

export type AccountStatus = 'expired' | 'locked' | 'active';

export function statusOf({ expire, locked }: PartnerAccount): AccountStatus {
  if (expire < -1) return 'expired';
  return locked === 1 ? 'locked' : 'active';
}
