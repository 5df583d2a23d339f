import { storage } from '@/platform/storage';

import { CREDENTIAL_KEYS, tokenStorage } from '../server/credentials';
import { accountParams } from '../server/http';
import { fields, integer, parseJson, text } from '../server/read';
import { readExpiry } from './auth_replies';

export const SESSION_RECORD = 'torvane_user_session';

export type SessionUser = ReturnType<typeof readUser>;
const readUser = fields({
  accid: integer,
  /** Above 0 for a sub-user, 0 or less for the account's main user. */
  subid: (value) => integer(value, -1),
  username: text,
  /** After a switch, the name that the partner chose the account by. */
  company: text,
  token: text,
  /** 1 for a partner account. */
  partner: integer,
  partnerId: integer,
  /** The partner's own account, by which it switches from one client to the next; 0 when there is none. */
  originalPartnerId: (value) => Math.max(integer(value), 0),
  /** -1 for no expiry, else the expiry date. */
  expire: readExpiry,
  /** The server's session id; without one there is no realtime socket. */
  session: text,
});

/** The user as the next start shows them at once. The token and the session id live with the credentials. */
export async function storeUser(user: SessionUser): Promise<void> {
  const { token: _token, session: _session, ...kept } = user;
  await storage.set(SESSION_RECORD, JSON.stringify(kept)).catch(() => undefined);
}

/** Null without a stored user, and without a token for them: every call of theirs would be refused. */
export async function readStoredUser(): Promise<SessionUser | null> {
  const user = readUser(parseJson(await storage.get(SESSION_RECORD)));
  if (user.accid <= 0) return null;
  if (user.token) await moveCredentials(user);
  const { acc_token: token, acc_id: accid, acc_sid: subid, acc_pt: partner } = accountParams();
  if (!token) return null;
  // Another window of the browser may have written the record. This one's names then come with the server's answer.
  const isOwn = integer(accid) === user.accid && integer(subid) === user.subid;
  const session = tokenStorage.syncGet(CREDENTIAL_KEYS.SESSION);
  return readUser({ ...(isOwn && user), token, accid, subid, partner, session });
}

/** An earlier version kept the credentials in the record. */
async function moveCredentials(user: SessionUser) {
  user.subid ||= -1;
  await tokenStorage.set({
    token: user.token,
    accountId: user.accid,
    subId: user.subid,
    partner: user.partner,
    pti: user.partnerId,
    psi: user.originalPartnerId || -1,
    session: user.session,
  });
  await storeUser(user);
  await tokenStorage.loadCache();
}
