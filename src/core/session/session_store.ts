import { authApi, untilNextTurn, type SignInReply } from './auth_api';
import { emitBilling } from '../billing/changes';
import { report } from '../report';
import { clearAllCaches } from '../state/caches';
import { CREDENTIAL_KEYS as KEYS, tokenStorage } from '../server/credentials';
import { clearCookies } from '../server/http';
import '../billing/cache_keys';
import { forceFreshOncePerInstall, initPushToken, teardownPushToken } from './push_token';
import { integer } from '../server/read';
import { preloadMenu } from '../server/server_menu';
import type { SessionActions, SessionState, SessionUser } from './session_context';
import { readStoredUser, storeUser } from './session_record';
import { CONNECTION_ERROR, codeRefusal, passwordRefusal, taxiCodeRefusal } from './sign_in_refusals';

const KEEP_ALIVE = 150_000;

/** The sign-out under way. It outlives its store when the phone closes the window and opens it anew. */
let leaving: Promise<void> | undefined;

export interface SessionStore extends SessionActions {
  state(): SessionState;
  subscribe(listener: () => void): () => void;
  /** Restores the session, once; gives the function that ends the keep-alive. */
  start(): () => void;
}

/** The signed-in user, and everything that begins, changes and ends the session. */
export function createSession(): SessionStore {
  let state: SessionState = { user: null, loading: false, error: null, initialized: false };
  const listeners = new Set<() => void>();
  let keepAlive: ReturnType<typeof setInterval> | undefined;
  let ended = false;
  let signIns = 0;
  let restored: Promise<void> | undefined;

  function change(next: Partial<SessionState>) {
    const before = state.user;
    state = { ...state, ...next };
    follow(before);
    listeners.forEach((listener) => listener());
  }

  /** What another account or sub-user sets going, before any screen shows it. */
  function follow(before: SessionUser | null) {
    const { user } = state;
    const isOtherAccount = user?.accid !== before?.accid;
    if (isOtherAccount) clearInterval(keepAlive);
    if (!user || (!isOtherAccount && user.subid === before?.subid)) return;
    // Whoever enters while the sign-out is under way is signed out with it.
    if (!leaving) initPushToken();
    if (isOtherAccount) {
      if (!ended) keepAlive = setInterval(() => void refresh(), KEEP_ALIVE);
      void preloadMenu(user.accid);
    }
    void clearAllCaches().then(() =>
      emitBilling('invoice', 'payment', 'customer', 'bank', 'product', 'cyclic', 'summary'),
    );
  }

  async function refresh() {
    await tokenStorage.loadCache().catch(() => undefined);
    await authApi.getLS();
  }

  async function enter(user: SessionUser) {
    change({ user });
    // The record may be that of whoever has signed in from another window since the sign-out began.
    if (!leaving) await storeUser(user);
  }

  async function restore() {
    const wanted = untilNextTurn();
    try {
      clearCookies();
      await tokenStorage.loadCache();
      const stored = await readStoredUser();
      if (!wanted()) return;
      if (!stored) {
        const reply = tokenStorage.syncGet(KEYS.TOKEN) ? await authApi.checkAuth() : null;
        if (reply) await enter(mapUser(reply));
        // A sign-out without a network may have left the pushes on.
        else void forceFreshOncePerInstall();
        return;
      }
      const originalPartnerId =
        stored.originalPartnerId || Math.max(integer(tokenStorage.syncGet(KEYS.PTI)), 0) || stored.partnerId;
      change({ user: { ...stored, originalPartnerId }, initialized: true });
      await authApi.getLS();
      if (!wanted()) return;
      const reply = await authApi.checkAuth();
      if (reply) await enter({ ...mapUser(reply), originalPartnerId });
    } catch {
      // Without storage nobody is known, or the user shown already stays.
    } finally {
      if (!state.initialized) change({ initialized: true });
    }
  }

  /** Gives whether somebody was signed in. `refusal` words the server's refusal; a switch has no words for it. */
  async function signIn(
    ask: () => Promise<SignInReply | null>,
    userOf: (reply: SignInReply) => SessionUser,
    refusal?: (reply: SignInReply) => string,
  ) {
    const mine = ++signIns;
    const fail = (error: string) => {
      if (refusal && mine === signIns) change({ error });
    };
    change(refusal ? { loading: true, error: null } : { loading: true });
    try {
      // The end of a sign-out would take the new session's cookies, credentials and push token with it.
      if (leaving) await leaving.catch(() => undefined);
      const reply = await ask();
      if (reply?.success) {
        await enter(userOf(reply));
        return true;
      }
      if (reply && refusal) fail(refusal(reply));
    } catch (failure) {
      report('sign-in', failure);
      fail(CONNECTION_ERROR);
    } finally {
      if (mine === signIns) change({ loading: false });
    }
    return false;
  }

  async function leave() {
    // The device forgets without waiting for any network: a restart meanwhile must find nobody signed in. It does so
    // once, since somebody may sign in from another window before the server has answered.
    const forgotten = authApi.forget();
    await Promise.allSettled([forgotten, teardownPushToken()]);
    await authApi.logout();
    change({ user: null, error: null });
    await forgotten;
  }

  return {
    state: () => state,
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    start() {
      ended = false;
      restored ??= restore();
      return () => {
        ended = true;
        clearInterval(keepAlive);
      };
    },
    checkAuth: restore,
    login: (username, password) =>
      signIn(() => authApi.login({ username, password, k_k: 1, keepme: true }), mapUser, passwordRefusal),
    loginWithOTP: (phone, code) => signIn(() => authApi.verifyOTP(phone, code), mapUser, codeRefusal),
    loginWithTaxiOTP: (phone, code) => signIn(() => authApi.verifyTaxiOTP(phone, code), mapUser, taxiCodeRefusal),
    async switchAccount(accountId, name, credential, partnerSubId) {
      if (leaving) return false;
      const { user } = state;
      // A partner always switches as itself, also from one client account to the next.
      const own = user?.originalPartnerId ?? 0;
      const partnerId = own > 0 ? own : (user?.accid ?? 0);
      return signIn(
        () => authApi.switchToAccount(accountId, partnerId, partnerSubId, credential),
        (reply) => ({ ...mapUser(reply), company: name, originalPartnerId: partnerId }),
      );
    },
    // A second sign-out would end the session of whoever signs in after the first.
    logout: () => (leaving ??= leave().finally(() => (leaving = undefined))),
    clearError: () => change({ error: null }),
  };
}

function mapUser(reply: SignInReply): SessionUser {
  const { accid, subid, username, company, token, partner, pid, expire, session } = reply;
  return { accid, subid, username, company, token, partner, partnerId: pid, originalPartnerId: pid, expire, session };
}
