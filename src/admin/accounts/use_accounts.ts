import { useDeferredValue } from 'react';

import { customerDisplayName, listCustomers, MOST_CUSTOMERS, type BillingCustomer } from '@/billing/api/customers';
import { useLoad } from '@/core/state/load';
import { useSearch } from '@/core/state/search';
import { finder } from '@/core/text/finder';

import { forgetAccounts, keptAccounts, loadAccounts } from './account_lists';

const MOST_FOUND = 100;

function findAccounts(accounts: readonly BillingCustomer[], search: string) {
  const isFound = finder(search);
  return accounts.filter((account) => isFound(customerDisplayName(account), account.id, account.country));
}

/** The accounts of a partner, or of all, and a search among them. */
export function useAccounts(partner: number) {
  const { wanted, field: search } = useSearch();
  const listed = useLoad(['accounts', partner], () => loadAccounts(partner));
  const data = listed.data ?? keptAccounts(partner);

  // A platform may have more of them than were read: the server is asked for what is searched then.
  const isCut = data !== undefined && data.length >= MOST_CUSTOMERS;
  const others = useLoad(isCut && wanted ? ['accounts found', partner, wanted] : null, async () => {
    const { rows } = await listCustomers({ query: wanted, socket: 1, partner, limit: MOST_FOUND });
    return rows;
  });

  const found = findAccounts(data ?? [], useDeferredValue(search.value));
  const known = new Set(others.data && found.map(({ id }) => id));
  return {
    of: {
      ...listed,
      data,
      loading: others.loading || (listed.loading && !keptAccounts(partner)),
      failed: listed.failed ?? others.failed,
      reload() {
        forgetAccounts(partner);
        listed.reload();
        others.reload();
      },
    },
    found: others.data ? [...found, ...others.data.filter(({ id }) => !known.has(id))] : found,
    isCut,
    search,
  };
}
