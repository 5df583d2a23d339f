import { number } from '@/core/server/read';
import { listPartnerAccounts, keptPartnerAccounts, type PartnerAccount } from '@/core/session/partner_accounts';
import { finderAsTyped } from '@/core/text/finder';
import { msSince } from '@/core/time/since';
import { compareNames } from '@/kit/values/order';
import { storage } from '@/platform/storage';

const FETCHED_KEY = 'torvane_partner_accounts_ts';
const FRESH_FOR = 300_000;

const byName = (one: PartnerAccount, other: PartnerAccount) => compareNames(one.nm, other.nm);

/** As they were fetched last, and whether that was a moment ago. */
export async function keptAccounts() {
  const [accounts, fetchedAt] = await Promise.all([keptPartnerAccounts(), storage.get(FETCHED_KEY).catch(() => null)]);
  const isFresh = accounts.length > 0 && msSince(number(fetchedAt)) < FRESH_FOR;
  return { accounts: accounts.sort(byName), isFresh };
}

export async function fetchAccounts(): Promise<PartnerAccount[]> {
  const accounts = await listPartnerAccounts();
  if (accounts.length) void storage.set(FETCHED_KEY, String(Date.now())).catch(() => {});
  return accounts.sort(byName);
}

export function findAccounts(accounts: PartnerAccount[], search: string) {
  const isFound = finderAsTyped(search);
  return accounts.filter(({ nm, id }) => isFound(nm, id));
}

export type AccountStatus = 'expired' | 'locked' | 'active';

export function statusOf({ expire, locked }: PartnerAccount): AccountStatus {
  if (expire < -1) return 'expired';
  return locked === 1 ? 'locked' : 'active';
}
