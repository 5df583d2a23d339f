import { useEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { AuthContext } from './session_context';
import { createSession, type SessionStore } from './session_store';

export { useAuth, type Session, type SessionUser } from './session_context';

/** Restored before there is anything to draw; the first provider takes it over. */
let ahead: SessionStore | undefined;

/** Begins to restore the session; completes when it is known whether somebody is signed in. */
export function readSessionAhead(): Promise<void> {
  const session = createSession();
  ahead = session;
  return new Promise((done) => {
    const stop = session.subscribe(() => {
      if (!session.state().initialized) return;
      stop();
      done();
    });
    session.start();
  });
}

/** Holds the signed-in user for the whole application. */
export function AuthProvider({ children }: { children: ReactNode }) {
  const [session] = useState(() => ahead ?? createSession());
  const state = useSyncExternalStore(session.subscribe, session.state);
  useEffect(() => {
    ahead = undefined;
    return session.start();
  }, [session]);
  return <AuthContext value={{ ...session, ...state }}>{children}</AuthContext>;
}
