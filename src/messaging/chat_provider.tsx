/*
 * Starts the chat when there is a session and ends it with the session, keeps the user's own name
 * current, and opens the conversation of a pressed notification.
 */
import { useEffect, useEffectEvent } from 'react';

import { openRoute } from '@/core/navigation/waiting_route';
import { useAuth } from '@/core/session/session_context';

import { startChat } from './chat/connection';
import { clearChatNotification, onChatNotificationPress } from './chat/notifications';
import { groupIdOf, isGroupKey, type ConversationKey } from './chat/records';
import { renameSelf } from './chat/store';

/** Binds the chat to the session. It shows nothing. */
export function ChatProvider() {
  const { user } = useAuth();
  const { accid = 0, subid = 0, username = '', company: cmpname = '' } = user ?? {};
  const canChat = Boolean(user?.session);
  const start = useEffectEvent(() => startChat({ userid: accid, subuserid: Math.max(0, subid), username, cmpname }));

  // Only the presence of a session and the user's numbers restart the chat. `start` is an effect
  // event: it reads the latest names, but a change of name is no reason to connect again.
  useEffect(() => (canChat ? start() : undefined), [canChat, accid, subid]);
  useEffect(() => renameSelf({ username, cmpname }), [username, cmpname]);
  useEffect(() => onChatNotificationPress(openConversationOf), []);
  return null;
}

function openConversationOf(key: ConversationKey) {
  void clearChatNotification(key);
  if (isGroupKey(key)) return openRoute('ChatConversation', { groupId: groupIdOf(key) });
  // The key "100:8" gives userid 100 and subuserid 8.
  const [userid, subuserid] = key.split(':').map(Number);
  openRoute('ChatConversation', { userid, subuserid });
}
