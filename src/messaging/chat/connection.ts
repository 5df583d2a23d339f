import { appState } from '@/platform/app_state';
import { wsManager } from '@/core/socket/socket';

import type { ChatIdentity } from './cache';
import { catchUp, closeConversation, getActiveKey, setAppActive } from './conversations';
import { handleIncoming } from './incoming';
import { canSend, sendLine } from './lines';
import { doubtUnconfirmed } from './lost';
import { clearChatNotification } from './notifications';
import { flushPending } from './sending';
import { closeStore, openStore } from './store';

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
  const ends = [
    wsManager.onChat(({ raw }) => handleIncoming(raw)),
    wsManager.onRaw((verb) => {
      if (verb !== '+Ok') return;
      doubtUnconfirmed();
      handshake();
    }),
    appState.subscribe((state) => {
      const key = getActiveKey();
      setAppActive(state === 'active');
      if (state !== 'active') return;
      if (key) void clearChatNotification(key);
      handshake();
    }),
  ];
  // What waits on the phone is known only when the phone has been read.
  void openStore(identity).then(flushPending);
  handshake();
  return () => {
    for (const end of ends) end();
    closeConversation();
    closeStore();
  };
}
