import { storage } from '@/platform/storage';

import { tokenStorage } from '../server/credentials';
import { api, clearCookies, type Fields } from '../server/http';
import { flag, list, record, text } from '../server/read';
import { answered } from '../server/replies';
import { readSignIn, type SignInReply } from './auth_replies';
import { SESSION_RECORD } from './session_record';

export type { SignInReply };

export interface CodeRequestReply {
  success: boolean;
  /** Why a registered user gets no code. */
  message: string;
  /** Why a user of the taxi service gets none. */
  msg: string;
}

export interface PasswordSignIn {
  username: string;
  password: string;
  code?: string;
  comp?: string;
  k_k?: number;
  cookie?: number;
  keepme?: boolean;
}

let turn = 0;

/** True until the next sign-in, switch or sign-out begins. What was asked before it must not be recorded after it. */
export function untilNextTurn(): () => boolean {
  const mine = turn;
  return () => mine === turn;
}

const signOutListeners = new Set<() => void>();

/** Called as a sign-out begins: the last moment to tell the server something in the session's name. */
export function onSignOut(listener: () => void) {
  signOutListeners.add(listener);
  return () => void signOutListeners.delete(listener);
}

function nextTurn() {
  turn += 1;
  return untilNextTurn();
}

/** Drops the answer of a sign-in or a switch that is still out. */
export const giveUpSignIn = () => void nextTurn();

/**
 * The calls that begin, keep and end a session. Those that sign somebody in give null when the answer is no longer
 * wanted: another sign-in, a switch or a sign-out has begun since.
 */
export const authApi = {
  /** Asks whether the stored session still holds; null when it does not, or when that cannot be known. */
  async checkAuth(): Promise<SignInReply | null> {
    const wanted = untilNextTurn();
    await tokenStorage.loadCache();
    if (!(await tokenStorage.get())) return null;
    try {
      const reply = await signIn({ sys: 'CheckAuth', remoteapp: 1 }, wanted);
      return reply?.success ? reply : null;
    } catch {
      return null;
    }
  },

  async login({ username, password, code, comp, k_k, cookie, keepme }: PasswordSignIn): Promise<SignInReply | null> {
    const wanted = nextTurn();
    clearCookies();
    const query = {
      sys: 'CheckAuth',
      auth_u: username,
      auth_p: password,
      code: code ?? '',
      comp: comp ?? '',
      k_k: k_k ?? 1,
      cookie: cookie ?? 0,
      keepme: keepme ? 'on' : 'off',
      remoteapp: 1,
    };
    return signIn(query, wanted);
  },

  /** A partner enters one of its client accounts. The request still speaks for the account that it leaves. */
  async switchToAccount(
    accountId: number,
    originalPartnerId: number,
    partnerSubId?: number,
    credential?: string,
  ): Promise<SignInReply | null> {
    const wanted = nextTurn();
    const subUser = partnerSubId && partnerSubId > 0 ? `-${partnerSubId}` : '';
    const name = `xusw-${btoa(`${accountId}:${originalPartnerId}`)}${subUser}`;
    clearCookies();
    const query = { sys: 'CheckAuth', auth_u: name, auth_p: credential || '-1', k_k: 1, remoteapp: 1 };
    const reply = await signIn(query, wanted);
    return reply?.success ? reply : null;
  },

  requestOTP: (phone: string, hash?: string) => requestCode({ sys: 'OTPRequest', phone, hash: hash || undefined }),
  requestTaxiOTP: (phone: string, hash?: string, country = 'CM') =>
    requestCode({ sys: 'OTPRequest', phone, auto_create: 1, scope: 'taxi', country, hash: hash || undefined }),

  verifyOTP,
  verifyTaxiOTP: verifyOTP,

  /** Keeps the server's session alive. */
  async getLS(): Promise<boolean> {
    try {
      const { data } = await api.get('', {
        params: { sys: 'GetLS', quiet: 1, k_k: 1, cookie: 1 },
      });
      return list(list(data)[0])[0] === 1;
    } catch {
      return false;
    }
  },

  /** The web session's id as the server knows it now. */
  async getLiveSessionId(): Promise<string | null> {
    try {
      const { data } = await api.get('', {
        params: { sys: 'TopBarAccount', requestsession: 1, cookie: 1 },
      });
      const reply = record(data);
      const source = Array.isArray(reply.rows) ? record(reply.rows[0]) : reply;
      const id = source.sessionid ?? source.sessionId;
      return typeof id === 'string' && id ? id : null;
    } catch {
      return null;
    }
  },

  /** Takes the session off the device. Requests still speak for it, by the copy in memory, until `logout` has ended. */
  async forget(): Promise<void> {
    nextTurn();
    for (const listener of [...signOutListeners]) listener();
    const others = storage.remove(SESSION_RECORD, 'torvane_partner_accounts', 'torvane_partner_accounts_ts');
    await Promise.all([others, tokenStorage.clear()]);
  },

  /** Ends the session of who was forgotten; in memory even when the server cannot be told. */
  async logout(): Promise<void> {
    await api.get('', { params: { sys: 'DoLogout' } }).catch(() => undefined);
    clearCookies();
    tokenStorage.clearCache();
  },
};

async function verifyOTP(phone: string, code: string): Promise<SignInReply | null> {
  // A code works once: sent again after a lost answer, it would be called a wrong one.
  return signIn({ sys: 'OTPVerify', phone, code }, nextTurn(), true);
}

async function requestCode(params: Fields): Promise<CodeRequestReply> {
  clearCookies();
  // A second request would send a second message and make the first code worthless.
  const reply = record(answered((await api.get('', { params, once: true })).data));
  return { success: flag(reply.success), message: text(reply.message), msg: text(reply.msg) };
}

async function signIn(params: Fields, wanted: () => boolean, once = false): Promise<SignInReply | null> {
  const reply = readSignIn((await api.get('', { params, once })).data);
  if (!wanted()) {
    // The cookie of a session that nobody wants came with it.
    if (reply.success) clearCookies();
    return null;
  }
  if (reply.success) {
    const credentials = {
      token: reply.token,
      accountId: reply.accid,
      subId: reply.subid,
      partner: reply.partner,
      sessionPartner: reply.sessionpartner,
      pti: reply.pid,
      psi: reply.psi,
      session: reply.session,
    };
    await tokenStorage.set(credentials);
    tokenStorage.updateCache(credentials);
  }
  return reply;
}
