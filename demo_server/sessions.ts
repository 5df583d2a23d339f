import type { Account, SubUser } from './world/accounts';
import type { Vehicle } from './world/fleet_types';
import { chance } from './world/random';
import type { Fleet, World } from './world/world';

export interface Session {
  token: string;
  /** Names the web session; the realtime socket signs in with it. */
  id: string;
  account: Account;
  user?: SubUser;
  /** The partner that this session belongs to, also while it works in a client's account; 0 for none. */
  partnerId: number;
  /** The partner's sub-user who works there, for the way back. */
  partnerUser?: SubUser;
  language: string;
  /** Vehicles whose tracking was asked for, with the moment; their positions come at every beat. */
  followed: Map<number, number>;
  /** Trackers of the accounts that this person manages which are being tried out: they report here as well. */
  tested: Map<Vehicle, Fleet>;
}

export type Sessions = ReturnType<typeof makeSessions>;

export const subId = (session: Session) => session.user?.id ?? -1;

export function makeSessions(seed: number) {
  const byToken = new Map<string, Session>();
  let count = 0;
  const secret = (kind: number) =>
    Array.from({ length: 4 }, (_, part) =>
      Math.floor(chance(seed, count, kind, part) * 2 ** 32)
        .toString(16)
        .padStart(8, '0'),
    ).join('');

  /** Whoever is no longer a sub-user, or may not sign in for now, is out at once. */
  const live = (token: string) => {
    const session = byToken.get(token);
    const { account, user } = session ?? {};
    return !user || (user.active && account?.subUsers.includes(user)) ? session : undefined;
  };

  return {
    open(account: Account, user: SubUser | undefined, partnerId: number, partnerUser = user): Session {
      count++;
      const session: Session = {
        token: secret(1),
        id: secret(2).slice(0, 20),
        account,
        user,
        partnerId,
        partnerUser,
        language: 'en',
        followed: new Map(),
        tested: new Map(),
      };
      byToken.set(session.token, session);
      return session;
    },
    close(session: Session) {
      byToken.delete(session.token);
    },
    /** Nobody may use the account any more. */
    closeAll(account: Account) {
      for (const [token, session] of byToken) if (session.account === account) byToken.delete(token);
    },
    isOpen: (session: Session) => live(session.token) !== undefined,
    /** Token, account and sub-user must belong together. The browser's pages come with the cookie alone. */
    of(params: Record<string, string>, cookie = ''): Session | undefined {
      const named = params.acc_token;
      const session = live(named ?? /(?:^|;\s*)demosession=(\w+)/.exec(cookie)?.[1] ?? '');
      if (!session || named === undefined) return session;
      const sub = Math.max(0, Number(params.acc_sid ?? 0) || 0);
      const same = Number(params.acc_id) === session.account.id && sub === Math.max(0, subId(session));
      return same ? session : undefined;
    },
    /** The realtime socket's sign-in: all four must fit. */
    ofSocket(account: number, id: string, token: string, sub: number): Session | undefined {
      const session = live(token);
      const same =
        session?.account.id === account && session.id === id && Math.max(0, subId(session)) === Math.max(0, sub);
      return same ? session : undefined;
    },
  };
}

export function findUser(world: World, name: string) {
  for (const account of world.accounts) {
    if (account.user === name) return { account, user: undefined, password: account.password };
    const user = account.subUsers.find((one) => one.user === name);
    if (user) return { account, user, password: user.password };
  }
  return undefined;
}
