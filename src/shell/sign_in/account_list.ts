import { number } from '@/core/server/read';
import type { PartnerAccount } from '@/core/session/auth_api';
import { fetchPartnerAccounts, keptPartnerAccounts } from '@/core/session/partner_accounts';
import { compareNames } from '@/kit/values/order';
import { storage } from '@/platform/storage';

const FETCHED_KEY = 'torvane_partner_accounts_ts';
const FRESH_FOR = 300_000;

const byName = (one: PartnerAccount, other: PartnerAccount) => compareNames(one.nm, other.nm);

/** Shows what was fetched last, then what the server says now, unless the former is fresh. Failures change nothing. */
export async function loadAccountsWithCache(wanted: () => boolean, show: (accounts: PartnerAccount[]) => void) {
  const [kept, fetchedAt] = await Promise.all([keptPartnerAccounts(), storage.get(FETCHED_KEY).catch(() => null)]);
  if (kept.length && wanted()) show(kept.sort(byName));
  if (kept.length && Date.now() - number(fetchedAt) < FRESH_FOR) return;
  const fetched = await fetchAccounts(wanted).catch(() => undefined);
  if (fetched) show(fetched);
}

/** An answer without accounts is none. */
export async function fetchAccounts(wanted: () => boolean): Promise<PartnerAccount[] | undefined> {
  const accounts = await fetchPartnerAccounts();
  if (!accounts.length || !wanted()) return undefined;
  void storage.set(FETCHED_KEY, String(Date.now())).catch(() => {});
  return accounts.sort(byName);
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
