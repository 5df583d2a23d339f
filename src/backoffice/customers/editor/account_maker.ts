import { isAsSent } from '@/core/state/likeness';
import { recordMaker } from '@/core/state/record_writes';

import {
  accountName,
  findCustomerAccounts,
  getCustomerAccount,
  saveCustomerAccount,
  type KnownAccount,
} from '../../api/customer_accounts';

/** Gives what opens one new account, however often that is tried. */
export function accountMaker() {
  /** An earlier try may have arrived under a name that has been corrected since. */
  const names = new Set<string>();
  const make = recordMaker(async () => {
    const found = await Promise.all(
      [...names].map(async (name) =>
        (await findCustomerAccounts(name)).filter(
          (account) => isAsSent(account.cmpname, name) || isAsSent(account.name, name),
        ),
      ),
    );
    const ids = new Set(found.flat().map(({ id }) => id));
    // The list lacks the login, by which one of several accounts of that name is known.
    return (await Promise.all([...ids].map(getCustomerAccount))).filter((account) => account !== null);
  }, []);
  return (account: KnownAccount, password: string) => {
    names.add(accountName(account));
    return make(account, (created) => saveCustomerAccount(created, password), saveCustomerAccount);
  };
}
