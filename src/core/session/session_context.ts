import { createContext, useContext } from 'react';

export interface SessionUser {
  accid: number;
  /** Above 0 for a sub-user, 0 or less for the account's main user. */
  subid: number;
  username: string;
  /** After a switch, the name that the partner chose the account by. */
  company: string;
  token: string;
  /** 1 for a partner account. */
  partner: number;
  partnerId: number;
  /** The partner's own account, by which it switches from one client to the next; 0 when there is none. */
  originalPartnerId: number;
  /** -1 for no expiry, else the expiry date. */
  expire: number | string;
  /** The server's session id; without one there is no realtime socket. */
  session: string;
}

export interface SessionState {
  user: SessionUser | null;
  /** A sign-in or switch is in progress. */
  loading: boolean;
  error: string | null;
  /** False until it is known whether somebody is signed in. */
  initialized: boolean;
}

/** Sign-ins and switches tell whether they succeeded; the reason of a failed sign-in is in `error`. */
export interface SessionActions {
  login(username: string, password: string): Promise<boolean>;
  loginWithOTP(phone: string, code: string): Promise<boolean>;
  loginWithTaxiOTP(phone: string, code: string): Promise<boolean>;
  switchAccount(accountId: number, name: string, credential?: string, partnerSubId?: number): Promise<boolean>;
  logout(): Promise<void>;
  checkAuth(): Promise<void>;
  clearError(): void;
}

export type Session = SessionState & SessionActions;

export const AuthContext = createContext<Session | null>(null);

export function useAuth(): Session {
  const session = useContext(AuthContext);
  if (!session) throw new Error('useAuth must be used within AuthProvider');
  return session;
}
