import { useEffect, useState, useSyncExternalStore } from 'react';

import { useNetworkStatus } from '@/core/server/network_status';
import { hasSessionEnded } from '@/core/server/replies';
import { wsManager } from '@/core/socket/socket';
import { useLoad } from '@/core/state/load';
import { getConnectionStatus } from '@/fleet/api/history';

/** A socket needs a few seconds to open and to be let in; a shorter break is not worth a word. */
const PATIENCE = 5000;
/** After that, what the server has to tell at a sign-in has come. */
const ANSWERED = 2500;

/** Whether the server hears what is asked now. */
export const useSignedIn = () => useSyncExternalStore(wsManager.onSignIn, () => wsManager.isSignedIn);

/**
 * The chat's connection to the server. "opening" and "reading" pass by themselves; "lost" is for the user to know, who
 * can ask for another attempt with `wsManager.wake`.
 */
export function useConnection(): 'opening' | 'lost' | 'reading' | 'ready' {
  const isOnline = useNetworkStatus();
  const isSignedIn = useSignedIn();
  const [lasting, setLasting] = useState<boolean>();
  useEffect(() => {
    const timer = setTimeout(() => setLasting(isSignedIn), isSignedIn ? ANSWERED : PATIENCE);
    return () => clearTimeout(timer);
  }, [isSignedIn]);

  if (!isOnline) return 'lost';
  if (isSignedIn) return lasting ? 'ready' : 'reading';
  return lasting === false ? 'lost' : 'opening';
}

/** The failure that says so, if the connection is lost because the session has ended: the socket itself doesn't tell. */
export function useSessionEnd(connection: ReturnType<typeof useConnection>) {
  const { failed } = useLoad(connection === 'lost' ? 'session' : null, getConnectionStatus);
  return hasSessionEnded(failed) ? failed : undefined;
}
