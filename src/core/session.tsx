import { useEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { AuthContext } from './session_context';
import { createSession } from './session_store';

export { useAuth, type Session, type SessionUser } from './session_context';

/** Holds the signed-in user for the whole application. */
export function AuthProvider({ children }: { children: ReactNode }) {
  const [session] = useState(createSession);
  const state = useSyncExternalStore(session.subscribe, session.state);
  useEffect(() => session.start(), [session]);
  return <AuthContext value={{ ...session, ...state }}>{children}</AuthContext>;
}
