import { appState } from '@/platform/app_state';
import { networkStatus } from '@/core/server/network_status';
import { wsManager } from '@/core/socket/socket';

import type { ChatIdentity } from './cache';
import { closeConversation, getActiveKey, setAppActive } from './conversations';
import { catchUp, doubtUnconfirmed, trustAll } from './history';
import { handleIncoming } from './incoming';
import { forgetPresence } from './incoming/presence_lines';
import { canSend, sendLine } from './lines';
import { clearChatNotification } from './notifications';
import { flushPending } from './sending';
import { gkey } from './records';
import { repeatRemovals } from './removals';
import { closeStore, keepNow, openStore, peek } from './store';

/** Asks for all that may have changed, and sends what waits. */
export function handshake() {
  if (!canSend()) return;
  // First, so that the conversation comes back with it.
  flushPending();
  catchUp();
  for (const verb of ['ONLINE', 'CONTACTS', 'RECENT', 'GROUP_LIST']) sendLine(verb);
}

/** Runs the chat of one user until the function that it gives is called. */
export function startChat(identity: ChatIdentity): () => void {
  let isOver = false;
  const resume = () => {
    if (isOver || !canSend()) return;
    doubtUnconfirmed();
    repeatRemovals();
    handshake();
  };
  const ends = [
    wsManager.onChat(({ raw }) => handleIncoming(raw)),
    wsManager.onSignIn(() => {
      forgetPresence();
      resume();
    }),
    // A dead connection is noticed late, and a short break leaves it alive.
    networkStatus.subscribe((isOnline) => (isOnline ? sendLine('ONLINE') : forgetPresence())),
    appState.subscribe((state) => {
      const key = getActiveKey();
      setAppActive(state === 'active');
      if (state !== 'active') return keepNow();
      if (key) void clearChatNotification(key);
      handshake();
    }),
  ];
  // What waits on the phone is known only when the phone has been read.
  void openStore(identity).then(resume);
  return () => {
    isOver = true;
    for (const end of ends) end();
    trustAll();
    forgetPresence();
    withdrawNotifications();
    closeConversation();
    closeStore();
  };
}

/** What was announced to one user is not for the next one to read or to open. */
function withdrawNotifications() {
  const { contacts, groups } = peek();
  const groupKeys = Object.values(groups).map((group) => ({ ...group, key: gkey(group.id) }));
  for (const { key, unread } of [...Object.values(contacts), ...groupKeys]) if (unread) void clearChatNotification(key);
}
