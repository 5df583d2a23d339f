/*
 * Draws one item of a conversation, either the name of a day or a message in its bubble. The kind
 * of the item decides which. A message fetches the colours of its bubble once and hands them to
 * the quote, the content and the delivery mark, so that all of them suit the same background.
 * Nothing is changed here: presses go up to the owner of the list through the two callbacks.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Text, useTones } from '@/kit';
import { Bubble, BubbleFoot } from '@/kit/conversation/bubble';
import { useBubbleInks, type BubbleInks } from '@/kit/conversation/bubble_inks';

import { previewOf } from '../chat/media_token';
import type { ChatMessage, Quote, Reaction } from '../chat/records';
import { DeliveryMark } from './delivery_mark';
import { dayLabel, timeLabel, type ConversationItem, type DayItem, type MessageItem } from './items';
import { MessageContent } from './message_content';

/**
 * The type parameter lets `Message` take the same props with its item narrowed to a message, once
 * the kind has been checked.
 */
interface MessageRowProps<Item = ConversationItem> {
  item: Item;
  /** A long press, or the button beside the message. */
  onSelect: (message: ChatMessage) => void;
  /**
   * Gets the whole list of the message's reactions, whichever of them was pressed.
   */
  onShowReactions: (reactions: readonly Reaction[]) => void;
}

/** A list asks all of its rows whenever one message comes; only those whose item is new are drawn again. */
export const MessageRow = memo(function MessageRow({ item, ...actions }: MessageRowProps) {
  return item.kind === 'day' ? <Day day={item.day} today={item.today} /> : <Message item={item} {...actions} />;
});

/**
 * `today` comes with the item and is not read from the clock here, so after midnight a label is
 * right only once the row has been given a new item.
 */
function Day({ day, today }: Pick<DayItem, 'day' | 'today'>) {
  const t = useT();
  const { colors } = useTones();
  return (
    <View style={[styles.day, { backgroundColor: colors.surface }]}>
      <Text variant="note" weight="semibold" tone="quiet" style={styles.dayName}>
        {dayLabel(day, today, t)}
      </Text>
    </View>
  );
}

/**
 * The sender's name needs both the item's `named` and a name in the message. Reactions stand below
 * only if there are some, and the delivery mark is for the user's own messages alone.
 */
function Message({ item, onSelect, onShowReactions }: MessageRowProps<MessageItem>) {
  const { message, named } = item;
  const { fromMe, senderName, replyTo, reactions } = message;
  const inks = useBubbleInks(fromMe);
  // The bubble, its content and the reactions all get this one handler, because a pressable inside
  // another takes the touch for itself. Without it, a long press there would not select the
  // message.
  const select = () => onSelect(message);
  return (
    <Bubble
      mine={fromMe}
      preview={previewOf(message.message)}
      onSelect={select}
      below={
        reactions.length > 0 && (
          <Reactions reactions={reactions} onPress={() => onShowReactions(reactions)} onLongPress={select} />
        )
      }
    >
      {named && senderName ? (
        <Text variant="small" weight="bold" color={inks.accent}>
          {senderName}
        </Text>
      ) : null}
      {replyTo && <QuoteBlock {...replyTo} inks={inks} />}
      <MessageContent message={message} inks={inks} onLongPress={select} />
      <BubbleFoot>
        <Text variant="note" color={inks.quiet}>
          {timeLabel(message.time)}
        </Text>
        {fromMe && <DeliveryMark message={message} inks={inks} />}
      </BubbleFoot>
    </Bubble>
  );
}

/**
 * Name and preview are cut to one line each, so a long quoted text cannot outgrow the answer to
 * it.
 */
function QuoteBlock({ senderName, preview, inks }: Quote & { inks: BubbleInks }) {
  return (
    <View style={[styles.quote, { backgroundColor: inks.quote, borderLeftColor: inks.accent }]}>
      <Text numberOfLines={1} variant="caption" weight="bold" color={inks.accent}>
        {senderName}
      </Text>
      <Text numberOfLines={1} variant="caption" color={inks.quiet}>
        {preview}
      </Text>
    </View>
  );
}

interface ReactionsProps {
  reactions: readonly Reaction[];
  onPress: () => void;
  onLongPress: () => void;
}

/**
 * The whole strip is one button, and `presses` hands it both handlers. The position can serve as
 * key because the entries hold no state of their own. A count appears from two upwards: 👍 given
 * once stands alone, given twice it has a 2 beside it.
 */
function Reactions({ reactions, ...presses }: ReactionsProps) {
  const { colors } = useTones();
  return (
    <Pressable accessibilityRole="button" hitSlop={8} {...presses} style={styles.reactions}>
      {reactions.map(({ emoji, count }, position) => (
        <View key={position} style={[styles.reaction, { backgroundColor: colors.surface, borderColor: colors.border }]}>
          <Text variant="small">{emoji}</Text>
          {count > 1 && (
            <Text variant="note" weight="semibold" tone="quiet">
              {count}
            </Text>
          )}
        </View>
      ))}
    </Pressable>
  );
}

/**
 * The negative top margin of `reactions` pulls the strip 4 units up towards the bubble it belongs
 * to.
 */
const styles = StyleSheet.create({
  quote: { paddingHorizontal: 8, paddingVertical: 4, borderLeftWidth: 3, borderRadius: 6, gap: 1 },
  reactions: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginTop: -4, marginHorizontal: 8 },
  reaction: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 12,
    borderWidth: 1,
  },
  day: { alignSelf: 'center', marginVertical: 10, paddingHorizontal: 12, paddingVertical: 4, borderRadius: 12 },
  dayName: { textTransform: 'capitalize' },
});
