import { TONES } from '@/core/theme/tones';
import { readDate } from '@/core/time/days';
import { fmtDate } from '@/kit';

import type { ListedAccount } from '../api/customer_accounts';

const DAY = 86_400_000;

/** A deadline is the day that is written, in whatever zone the time behind it may be. */
export const dayOf = (expire: string) => readDate(expire.slice(0, 10));

/** The day on which an account ends, as the server takes it; "" for one that doesn't. */
export const lastDayOf = ({ is_expire, expire = '' }: Partial<Ending>) => (is_expire ? expire.slice(0, 10) : '');

/** An account that ends within so many days is worth a call. */
const SOON = 15;

/**
 * How many days are left until a deadline's day, 0 while it lasts, below 0 after it. The server ends accounts by UTC.
 * Undefined where the text is no date.
 */
export function daysLeft(expire: string, now = Date.now()): number | undefined {
  const day = dayOf(expire);
  if (!day) return undefined;
  return Date.UTC(day.getFullYear(), day.getMonth(), day.getDate()) / DAY - Math.floor(now / DAY);
}

type Ending = Pick<ListedAccount, 'is_expire' | 'expire'>;

export function isExpiring({ is_expire, expire }: Ending) {
  const left = is_expire ? daysLeft(expire) : undefined;
  return left !== undefined && left >= 0 && left <= SOON;
}

/** What an account's card says of its deadline: a text for `t`, the day, and a colour where it presses. */
export function deadlineOf(account: Ending) {
  if (!account.is_expire) return undefined;
  const isOver = (daysLeft(account.expire) ?? 0) < 0;
  const day = dayOf(account.expire);
  return {
    label: isOver ? 'Expired' : 'Expires',
    day: day ? fmtDate(day) : account.expire || '—',
    color: isOver ? TONES.red : isExpiring(account) ? TONES.amber : undefined,
  } as const;
}
