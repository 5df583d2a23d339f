import { doubtText, isDoubtful, percentText, ratioOf, VAT } from '@/billing/shared/vat';
import { numberText, readNumber, type NumberLimits } from '@/kit';

import { BLANK_ACCOUNT, NEW_ACCOUNT, type CustomerAccount, type KnownAccount } from '../../api/customer_accounts';

/** An account as it is typed. */
export interface AccountDraft extends Omit<CustomerAccount, NumberName> {
  /** In percent, as the discount is. */
  vat: string;
  discount: string;
  auto_lock: string;
  /** Asked for a new account alone. */
  password: string;
}

const NUMBERS = ['vat', 'discount', 'auto_lock'] as const;
type NumberName = (typeof NUMBERS)[number];

export const LIMITS: Record<NumberName, NumberLimits> = {
  vat: VAT,
  discount: { min: 0, max: 100 },
  auto_lock: { min: 0, whole: true },
};

export const isCompany = ({ acctype }: Pick<KnownAccount, 'acctype'>) => acctype === 1;

export const draftOf = ({ vat = 0, discount, auto_lock, ...account }: KnownAccount = NEW_ACCOUNT): AccountDraft => ({
  ...BLANK_ACCOUNT,
  ...account,
  vat: percentText(vat),
  discount: numberText(discount),
  auto_lock: numberText(auto_lock),
  password: '',
});

/**
 * The record as it was opened, with what was changed; fields that no form shows stay in it, and those that it lacked stay
 * out. `lacking` says why it can't be saved yet: a text for `t`. `doubtful` is a VAT that may be a slip.
 */
export function accountOf({ password, ...draft }: AccountDraft, opened: KnownAccount = NEW_ACCOUNT) {
  const was = draftOf(opened);
  const isChanged = (name: string) => draft[name as keyof typeof draft] !== was[name as keyof AccountDraft];
  const changed = Object.entries(draft).filter(([name]) => isChanged(name));
  const account: KnownAccount = { ...opened, ...Object.fromEntries(changed) };
  const errors = NUMBERS.map((name) => {
    account[name] = opened[name];
    // Of a person the VAT isn't shown, nor sent.
    if (!isChanged(name) || (name === 'vat' && !isCompany(draft))) return '';
    const { value = 0, error } = readNumber(draft[name], LIMITS[name]);
    account[name] = name === 'vat' ? ratioOf(value) : value;
    return error;
  });
  const doubtful = account.vat !== opened.vat && isDoubtful(account.vat) ? doubtText(account.vat) : undefined;
  return { account, lacking: lackingIn(draft, password) || errors.find(Boolean), doubtful };
}

function lackingIn(draft: Omit<AccountDraft, 'password'>, password: string) {
  if (!draft.identifier.trim()) return 'Login is required.';
  if (!draft.name.trim()) return 'Name is required.';
  if (isCompany(draft) && !draft.cmpname.trim()) return 'Company name is required.';
  return draft.id || password.trim() ? undefined : 'Password is required.';
}
