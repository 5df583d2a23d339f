import { useEffect, useState } from 'react';

import { useT } from '@/core/i18n';
import { Loading } from '@/kit';

import { loadOlder } from '../chat/conversations';
import { groupIdOf, isGroupKey, type ChatMessage, type ConversationKey, type Reaction } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { latest, react } from '../chat/sending';
import { useChatSelector } from '../chat/store';
import { EmojiPicker } from './emoji_picker';
import { ForwardModal } from './forward_modal';
import { messageItems } from './items';
import { MessageList } from './message_list';
import { MessageSheet } from './message_sheet';
import { ReactionsSheet } from './reactions_sheet';

/** What was written in a conversation, and the sheets that a message opens. */
export function Messages({ conversation }: { conversation: ConversationKey }) {
  const t = useT();
  const isGroup = isGroupKey(conversation);
  const messages = useChatSelector((state) => state.messages[conversation]) ?? NONE;
  const hasMore = useChatSelector(({ contacts, groups }) =>
    Boolean((isGroup ? groups[groupIdOf(conversation)] : contacts[conversation])?.hasMore),
  );
  const isReady = useIsReady();
  const [selected, select] = useState<ChatMessage>();
  const [reactions, showReactions] = useState<readonly Reaction[]>();
  const [reactedTo, setReactedTo] = useState<ChatMessage>();
  const [forwarded, forward] = useState<string>();

  const pick = (emoji: string) => {
    if (reactedTo) sayIfUnsent(react(latest(reactedTo), emoji), t);
    setReactedTo(undefined);
  };
  if (!isReady && messages.length === 0) return <Loading />;
  return (
    <>
      <MessageList
        items={messageItems(messages, isGroup)}
        count={messages.length}
        onOlder={hasMore ? () => sayIfUnsent(loadOlder(conversation), t) : undefined}
        onSelect={select}
        onShowReactions={showReactions}
      />
      <MessageSheet
        message={selected}
        onClose={() => select(undefined)}
        onReactOther={setReactedTo}
        onForward={forward}
      />
      <ReactionsSheet reactions={reactions} onClose={() => showReactions(undefined)} />
      <EmojiPicker visible={reactedTo !== undefined} onClose={() => setReactedTo(undefined)} onPick={pick} />
      <ForwardModal content={forwarded} onClose={() => forward(undefined)} />
    </>
  );
}

const NONE: readonly never[] = [];
/** The server says nothing of a conversation that has no messages. */
const LONGEST_WAIT = 1500;

function useIsReady() {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), LONGEST_WAIT);
    return () => clearTimeout(timer);
  }, []);
  return isReady;
}
