/*
 * Shows the messages of one conversation as a list and holds the state of the four sheets that can
 * open over it. Each sheet is open while its state has a value, and closing it sets that state
 * back to undefined. A long press on a row selects a message; the message sheet can then pass it
 * on to the emoji picker, or its text to the forwarding window. Requests that could not be sent
 * are reported through `sayIfUnsent`.
 */
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Button, Loading, Text } from '@/kit';
import { EndList } from '@/kit/conversation/end_list';

import { loadOlder } from '../chat/conversations';
import { groupIdOf, isGroupKey, type ChatMessage, type ConversationKey, type Reaction } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { latest, react } from '../chat/sending';
import { useChatSelector } from '../chat/store';
import { EmojiPicker } from './emoji_picker';
import { ForwardModal } from './forward_modal';
import { messageItems } from './items';
import { MessageRow } from './message_row';
import { MessageSheet } from './message_sheet';
import { ReactionsSheet } from './reactions_sheet';

/** What was written in a conversation, and the sheets that a message opens. */
export function Messages({ conversation }: { conversation: ConversationKey }) {
  const t = useT();
  const isGroup = isGroupKey(conversation);
  const messages = useChatSelector((state) => state.messages[conversation]) ?? NONE;
  // Groups and contacts are kept in separate records under different keys. One that is not there
  // yet gives false, so no button for older messages appears.
  const hasMore = useChatSelector(({ contacts, groups }) =>
    Boolean((isGroup ? groups[groupIdOf(conversation)] : contacts[conversation])?.hasMore),
  );
  const isReady = useIsReady();
  // The setters of these states go to the rows as they are. React keeps them the same from one
  // drawing to the next, which the memoised rows depend on.
  const [selected, select] = useState<ChatMessage>();
  const [reactions, showReactions] = useState<readonly Reaction[]>();
  const [reactedTo, setReactedTo] = useState<ChatMessage>();
  const [forwarded, forward] = useState<string>();

  // The picker closes whether or not the reaction could be sent. `latest` matters here because the
  // message may have changed while the user was choosing.
  const pick = (emoji: string) => {
    if (reactedTo) sayIfUnsent(react(latest(reactedTo), emoji), t);
    setReactedTo(undefined);
  };
  // Messages end the loading at once, however early they come. Only an empty conversation waits
  // out the time, and then invites the user to write the first message.
  if (!isReady && messages.length === 0) return <Loading />;
  return (
    <>
      <EndList
        items={messageItems(messages, isGroup)}
        count={messages.length}
        renderItem={(item) => <MessageRow item={item} onSelect={select} onShowReactions={showReactions} />}
        header={
          hasMore && (
            <Button
              title={t('Load older messages')}
              variant="ghost"
              onPress={() => sayIfUnsent(loadOlder(conversation), t)}
            />
          )
        }
        empty={
          <Text tone="quiet" style={styles.empty}>
            {t('Send the first message.')}
          </Text>
        }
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

/**
 * One shared array, so that a conversation without messages gets the same object at each drawing
 * and not a new one.
 */
const NONE: readonly never[] = [];
/** The server says nothing of a conversation that has no messages. */
const LONGEST_WAIT = 1500;

/**
 * Turns true once, 1.5 seconds after mounting. The cleanup stops the timer if the component goes
 * away sooner.
 */
function useIsReady() {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), LONGEST_WAIT);
    return () => clearTimeout(timer);
  }, []);
  return isReady;
}

const styles = StyleSheet.create({ empty: { textAlign: 'center', padding: 24 } });
