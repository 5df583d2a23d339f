import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';

import { useInView } from '@/core/navigation/in_view';
import { useAuth } from '@/core/session/session_context';

import { adminSocket, type AdminSocket } from './admin_socket';
import { liveSession } from './live_session';

const COMMANDS = [
  'requestVehicles',
  'locate',
  'rebootDevice',
  'disconnectDevice',
  'deviceInfo',
  'sendDeviceCmd',
  'sendDeviceSms',
  'sendUcm',
  'refreshPool',
  'refreshFailed',
  'refreshAirtime',
  'sendConsole',
  'clearConsole',
  'clearFailed',
  'clearAirtime',
] as const;

/** The same functions at every drawing. */
const commands = Object.fromEntries(COMMANDS.map((name) => [name, adminSocket[name]])) as Pick<
  AdminSocket,
  (typeof COMMANDS)[number]
>;

/** A console that another one covers needs no drawing. */
const unfollowed = () => () => undefined;

/** On a bad network the session of the sign-in must do. */
const LOOKUP_TIMEOUT = 10_000;

/**
 * Holds the administration socket open while the screen is, and gives what it knows with the commands that it takes.
 * `accountId` is the client account whose devices it shall list.
 */
export function useAdminMonitoring(accountId = 0) {
  const { user } = useAuth();
  const accid = user?.accid;
  const subid = user?.subid;
  const inView = useInView();
  const snapshot = useSyncExternalStore(inView ? adminSocket.subscribe : unfollowed, adminSocket.getSnapshot);

  useEffect(() => {
    if (accid === undefined || subid === undefined) return;
    adminSocket.setUser({ accid, subid });
    // A console that this one covered may have watched another account.
    if (inView && accountId > 0 && adminSocket.selectedUserId !== accountId) adminSocket.requestVehicles(accountId);
  }, [inView, accountId, accid, subid]);

  const hold = useEffectEvent((session: string | null) => {
    if (!user) return;
    const { token } = user;
    adminSocket.retain({ accid: user.accid, subid: user.subid, token, session: session ?? user.session });
  });
  useEffect(() => {
    if (accid === undefined || subid === undefined) return;
    let isOver = false;
    let isHeld = false;
    const take = (session: string | null) => {
      if (isOver || isHeld) return;
      isHeld = true;
      hold(session);
    };
    const late = setTimeout(take, LOOKUP_TIMEOUT, null);
    void liveSession().then(take);
    return () => {
      isOver = true;
      clearTimeout(late);
      if (isHeld) adminSocket.release();
    };
  }, [accid, subid]);

  return { ...snapshot, ...commands };
}

export type AdminMonitoring = ReturnType<typeof useAdminMonitoring>;
