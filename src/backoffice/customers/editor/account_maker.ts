import { recordMaker } from '@/core/state/record_writes';

import {
  accountName,
  getCustomerAccount,
  listCustomerAccounts,
  saveCustomerAccount,
  type KnownAccount,
} from '../../api/customer_accounts';

const ALIKE = { acctype: 2, enabled: 2, partner: -1, start: 0, limit: 20 };

/** Gives what opens one new account, however often that is tried. */
export function accountMaker() {
  /** An earlier try may have arrived under a name that has been corrected since. */
  const names = new Set<string>();
  const make = recordMaker(async () => {
    const pages = await Promise.all([...names].map((query) => listCustomerAccounts({ ...ALIKE, query })));
    const ids = new Set(pages.flatMap(({ rows }) => rows.map(({ id }) => id)));
    // The list lacks the login, by which one of several accounts of that name is known.
    return (await Promise.all([...ids].map(getCustomerAccount))).filter((account) => account !== null);
  }, []);
  return (account: KnownAccount, password: string) => {
    names.add(accountName(account));
    return make(account, (created) => saveCustomerAccount(created, password), saveCustomerAccount);
  };
}
