import { listCustomers, type BillingCustomer } from '@/billing/api/customers';
import { registerCache } from '@/core/state/caches';
import { whileCurrent } from '@/core/state/current';
import type { Page, PageAsked } from '@/core/state/pages';

/** Of every partner. */
export const ALL = -1;

export const ACCOUNT_PAGES = { size: 1024, keyOf: ({ id }: BillingCustomer) => id, whole: true };

/** Thousands of accounts take several requests: each page is read once in a run. */
const kept = new Map<string, Page<BillingCustomer>>();
registerCache(() => kept.clear());

export const forgetAccounts = () => kept.clear();

/** The accounts of a partner, or of all, with the number of their trackers that are connected. */
export async function readAccounts(partner: number, { start, limit }: PageAsked): Promise<Page<BillingCustomer>> {
  const name = `${partner} from ${start}`;
  const known = kept.get(name);
  if (known) return known;
  const current = whileCurrent();
  const page = await listCustomers({ socket: 1, partner, start, limit });
  // What the former account was told is not for the next one.
  if (current()) kept.set(name, page);
  return page;
}
