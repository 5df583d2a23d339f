import { listAllCustomers, type BillingCustomer } from '@/billing/api/customers';
import { registerCache } from '@/core/state/caches';
import { whileCurrent } from '@/core/state/current';

/** Of every partner. */
export const ALL = -1;

/** Thousands of accounts take several requests: each partner's list is read once in a run. */
const kept = new Map<number, readonly BillingCustomer[]>();
registerCache(() => kept.clear());

export const keptAccounts = (partner: number) => kept.get(partner);

export const forgetAccounts = (partner: number) => void kept.delete(partner);

/** The accounts of a partner, or of all, with the number of their trackers that are connected. */
export async function loadAccounts(partner: number): Promise<readonly BillingCustomer[]> {
  const known = kept.get(partner);
  if (known) return known;
  const current = whileCurrent();
  const accounts = await listAllCustomers({ socket: 1, partner, sort: 'cmpname', dir: 'ASC' });
  // What the former account was told is not for the next one.
  if (current()) kept.set(partner, accounts);
  return accounts;
}
