import { storage } from '@/platform/storage';

import { tokenStorage } from '../server/credentials';
import { integer, number, parseJson, record, text } from '../server/read';
import type { SessionUser } from './session_context';

const KEY = 'torvane_user_session';

/** The user as the next start shows them at once. The token and the session id live with the credentials. */
export async function storeUser(user: SessionUser): Promise<void> {
  const { token: _token, session: _session, ...kept } = user;
  await storage.set(KEY, JSON.stringify(kept)).catch(() => undefined);
}

export async function forgetUser(): Promise<void> {
  await storage.remove(KEY).catch(() => undefined);
}

/** Null without a stored user, and without a token for them: every call of theirs would be refused. */
export async function readStoredUser(): Promise<SessionUser | null> {
  const stored = record(parseJson(await storage.get(KEY)));
  const user: SessionUser = {
    accid: integer(stored.accid),
    subid: integer(stored.subid, -1),
    username: text(stored.username),
    company: text(stored.company),
    partner: integer(stored.partner),
    partnerId: integer(stored.partnerId),
    originalPartnerId: Math.max(integer(stored.originalPartnerId), 0),
    expire: typeof stored.expire === 'string' ? stored.expire : number(stored.expire, -1),
    token: text(stored.token),
    session: text(stored.session),
  };
  if (user.accid <= 0) return null;
  if (user.token) await moveCredentials(user);
  const [token, session] = await Promise.all([tokenStorage.get(), tokenStorage.getSession()]);
  return token ? { ...user, token, session } : null;
}

/** An earlier version kept the credentials in the record. */
async function moveCredentials(user: SessionUser) {
  await tokenStorage.set({
    token: user.token,
    accountId: user.accid,
    subId: user.subid || -1,
    partner: user.partner,
    pti: user.partnerId,
    psi: user.originalPartnerId || -1,
    session: user.session,
  });
  await storeUser(user);
  await tokenStorage.loadCache();
}
