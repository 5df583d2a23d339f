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
  let query = '';
  const make = recordMaker(async () => {
    const { rows } = await listCustomerAccounts({ ...ALIKE, query });
    // The list lacks the login, by which one of several accounts of that name is known.
    return (await Promise.all(rows.map(({ id }) => getCustomerAccount(id)))).filter((account) => account !== null);
  }, []);
  return (account: KnownAccount, password: string) => {
    query = accountName(account);
    return make(account, (created) => saveCustomerAccount(created, password), saveCustomerAccount);
  };
}
