import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text, useTones } from '@/kit';

import { previewOf } from '../chat/media_token';
import type { ChatMessage, Reaction } from '../chat/records';
import { dayLabel, timeLabel, type ConversationItem, type DayItem, type MessageItem } from './items';

interface MessageRowProps<Item = ConversationItem> {
  item: Item;
  /** A long press, or the button beside the message. */
  onSelect: (message: ChatMessage) => void;
  onShowReactions: (reactions: readonly Reaction[]) => void;
}

/** A list asks each of its rows whenever one message comes; only those whose item is new are drawn again. */
export const MessageRow = memo(function MessageRow({ item, ...actions }: MessageRowProps) {
  return item.kind === 'day' ? <Day {...item} /> : <Message item={item} {...actions} />;
});

function Day({ day, today }: DayItem) {
  const t = useT();
  return (
    <Text variant="note" tone="quiet" style={styles.day}>
      {dayLabel(day, today, t)}
    </Text>
  );
}

function Message({ item, onSelect }: MessageRowProps<MessageItem>) {
  const t = useT();
  const { colors, fill, quiet } = useTones();
  const { message } = item;
  return (
    <View style={[styles.row, message.fromMe && styles.mine]}>
      <Pressable
        focusable={false}
        delayLongPress={250}
        onLongPress={() => onSelect(message)}
        style={[styles.bubble, { backgroundColor: message.fromMe ? fill : colors.surface }]}
      >
        <Text color={message.fromMe ? TONES.white : undefined}>{previewOf(message.message)}</Text>
        <Text variant="tiny" color={message.fromMe ? TONES.white : quiet}>
          {timeLabel(message.time)}
        </Text>
      </Pressable>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Actions')}: ${previewOf(message.message)}`}
        onPress={() => onSelect(message)}
      >
        <Icon glyph="dots-three-vertical" size={16} color={quiet} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12, paddingVertical: 4 },
  mine: { flexDirection: 'row-reverse' },
  day: { alignSelf: 'center', padding: 6 },
  bubble: { maxWidth: '80%', padding: 10, borderRadius: 14 },
});
