import { createContext, useContext } from 'react';

import type { SessionUser } from './session_record';

export type { SessionUser };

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
