import { number, type Row } from '@/core/server/read';
import type { SessionUser } from '@/core/session/session_context';

/** Whose ids a selection holds. */
export type Owner = Pick<SessionUser, 'accid' | 'subid'>;

export function readOwner(stored: Row): Partial<Owner> {
  return { accid: number(stored.accid, undefined), subid: number(stored.subid, undefined) };
}

/** What was stored without an owner is everybody's. An account's main user has any sub-user id up to 0. */
export function belongsTo(stored: Partial<Owner>, user: Owner) {
  if (stored.accid === undefined) return true;
  return stored.accid === user.accid && Math.max(0, stored.subid ?? 0) === Math.max(0, user.subid);
}
