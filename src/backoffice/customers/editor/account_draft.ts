import { numberText, readNumber, type NumberLimits } from '@/kit';

import { NEW_ACCOUNT, type CustomerAccount } from '../../api/customer_accounts';

/** An account as it is typed. */
export interface AccountDraft extends Omit<CustomerAccount, NumberName> {
  vat: string;
  discount: string;
  auto_lock: string;
  /** Asked for a new account alone. */
  password: string;
}

type NumberName = 'vat' | 'discount' | 'auto_lock';

export const LIMITS: Record<NumberName, NumberLimits> = {
  vat: { min: 0 },
  discount: { min: 0 },
  auto_lock: { min: 0, whole: true },
};

export const isCompany = ({ acctype }: Pick<CustomerAccount, 'acctype'>) => acctype === 1;

export const draftOf = (account: CustomerAccount = NEW_ACCOUNT): AccountDraft => ({
  ...account,
  vat: numberText(account.vat),
  discount: numberText(account.discount),
  auto_lock: numberText(account.auto_lock),
  password: '',
});

/** The whole record, fields that no form shows included, and why it can't be saved yet: a text for `t`. */
export function accountOf({ password, ...draft }: AccountDraft, opened: CustomerAccount = NEW_ACCOUNT) {
  const was = draftOf(opened);
  // A number that nobody touched stays what the server sent, whatever it was.
  const read = (name: NumberName) =>
    draft[name] === was[name] ? { value: opened[name], error: '' } : readNumber(draft[name], LIMITS[name]);
  // Of a person these aren't shown, nor sent.
  const vat = isCompany(draft) ? read('vat') : { value: opened.vat, error: '' };
  const [discount, autoLock] = [read('discount'), read('auto_lock')];
  const account: CustomerAccount = {
    ...draft,
    ...{ vat: vat.value ?? 0, discount: discount.value ?? 0, auto_lock: autoLock.value ?? 0 },
  };
  const lacking = lackingIn(account, password) || vat.error || discount.error || autoLock.error || undefined;
  return { account, lacking };
}

function lackingIn(account: CustomerAccount, password: string) {
  if (!account.identifier.trim()) return 'Login is required.';
  if (!account.name.trim()) return 'Name is required.';
  if (isCompany(account) && !account.cmpname.trim()) return 'Company name is required.';
  return account.id || password.trim() ? undefined : 'Password is required.';
}
