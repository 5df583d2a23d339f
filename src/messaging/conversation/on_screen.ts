/*
 * Ties a conversation on the screen to the chat store through three separate effects. One asks for
 * a contact that is not known, one opens the conversation whenever its key changes, and one keeps
 * it active only while the screen has the focus.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';

import { closeConversation, openConversation, setActiveKey } from '../chat/conversations';
import { ensureContact } from '../chat/directory';
import { clearChatNotification } from '../chat/notifications';
import { isGroupKey, type ConversationKey } from '../chat/records';
import { useChatSelector } from '../chat/store';

/** Reads a conversation afresh; for as long as the user has it before them, what arrives in it counts as read. */
export function useOnScreen(conversation: ConversationKey) {
  // A group has no entry among the contacts, so it must not count as unknown.
  const isUnknown = useChatSelector(({ contacts }) => !isGroupKey(conversation) && !contacts[conversation]);
  useEffect(() => {
    if (!isUnknown) return;
    // '100:8' gives userid 100 and subuserid 8; a key without a second part gives 0 for it.
    const [userid = 0, subuserid = 0] = conversation.split(':').map(Number);
    ensureContact({ userid, subuserid });
  }, [isUnknown, conversation]);

  useEffect(() => openConversation(conversation), [conversation]);

  const isFocused = useIsFocused();
  // The cleanup runs with the old key before the next conversation becomes active, and also when
  // the focus goes to another screen.
  useEffect(() => {
    if (!isFocused) return;
    setActiveKey(conversation);
    void clearChatNotification(conversation);
    return () => closeConversation(conversation);
  }, [isFocused, conversation]);
}
