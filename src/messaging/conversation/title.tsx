/*
 * Builds the title and subtitle of a conversation's header from the chat store, for a group or a
 * single contact. A notice of typing takes the place of the usual subtitle until it runs out. Only
 * a group's title can be pressed.
 */
import { useEffect, useState } from 'react';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { msSince } from '@/core/time/since';
import { Text } from '@/kit';

import { groupIdOf, isGroupKey, nameOf, type ConversationKey } from '../chat/records';
import { useChatSelector } from '../chat/store';

/** With whom one writes, and what is known of them now: the header of a Screen. */
export function useConversationTitle(conversation: ConversationKey) {
  const t = useT();
  const isGroup = isGroupKey(conversation);
  const contact = useChatSelector(({ contacts }) => contacts[conversation]);
  const group = useChatSelector(({ groups }) => (isGroup ? groups[groupIdOf(conversation)] : undefined));
  const isTyping = useTyping(conversation);
  const typing = (
    <Text numberOfLines={1} variant="note" tone="tint" accessibilityLiveRegion="polite">
      {t('typing...')}
    </Text>
  );
  if (isGroup) {
    return {
      title: group?.name || t('Group'),
      subtitle: isTyping ? typing : `${group?.memberCount ?? 0} ${t('members')}`,
      onTitlePress: () => openGroup(conversation),
    };
  }
  // Until the contact is known, the first part of the key stands in: '100:8' becomes '#100'. A
  // contact who is not online gets no subtitle.
  return {
    title: contact ? nameOf(contact) : `#${conversation.replace(/:.*/, '')}`,
    subtitle: isTyping ? typing : contact?.online ? t('online') : undefined,
  };
}

export const openGroup = (conversation: ConversationKey) =>
  navigate('ChatGroupInfo', { groupId: groupIdOf(conversation) });

/** A notice of somebody's typing counts for this long. */
const TYPING = 3000;

/**
 * `noticed` is the time of the last notice in milliseconds and `past` the last one that has run
 * out; somebody is typing while the two differ. Without any notice both are 0.
 */
function useTyping(conversation: ConversationKey): boolean {
  const noticed = useChatSelector(({ typing }) => typing[conversation] ?? 0);
  // A notice that is already too old when the header appears starts out as past, so it does not
  // flash up.
  const [past, setPast] = useState(() => (msSince(noticed) < TYPING ? 0 : noticed));
  useEffect(() => {
    // A notice from 1000 ms ago has 2000 ms left. A newer one clears this timer and starts its
    // own, so steady typing shows without a break.
    const timer = setTimeout(() => setPast(noticed), noticed + TYPING - Date.now());
    return () => clearTimeout(timer);
  }, [noticed]);
  return noticed !== past;
}
