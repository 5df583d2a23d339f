/*
 * Shows the writer and one line of the message being answered, or nothing while this conversation
 * has no reply. The reply lives in the chat store and not in local state, so the close button
 * clears it there and the bar goes with the next render.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, Text, UI_GLYPHS, useTones } from '@/kit';

import { previewOf } from '../chat/media_token';
import { nameOf, type ConversationKey } from '../chat/records';
import { replyIn, setReplyTo } from '../chat/sending';
import { useChatSelector } from '../chat/store';

/** The message that the next text will answer. */
export function ReplyBar({ conversation }: { conversation: ConversationKey }) {
  const t = useT();
  const { colors, fill, quiet } = useTones();
  const answered = useChatSelector(({ replyTo }) => replyIn(conversation, replyTo));
  const contact = useChatSelector(({ contacts }) => contacts[conversation]);
  // This return stands below the hooks, which must run in the same order on each render.
  if (!answered) return null;
  // An empty senderName also falls through to the contact's name. With neither, the line stays
  // empty.
  const writer = answered.fromMe ? t('You') : answered.senderName || (contact && nameOf(contact));
  return (
    <View style={[styles.bar, { borderBottomColor: colors.divider }]}>
      <View style={[styles.accent, { backgroundColor: fill }]} />
      <View style={styles.texts}>
        <Text numberOfLines={1} variant="caption" weight="bold" tone="tint">
          {writer}
        </Text>
        <Text numberOfLines={1} variant="small" tone="quiet">
          {previewOf(answered.message)}
        </Text>
      </View>
      <IconButton glyph={UI_GLYPHS.close} size={14} color={quiet} label="Close" onPress={() => setReplyTo(undefined)} />
    </View>
  );
}

/**
 * The minWidth of 0 lets long texts shrink in a browser, so they are cut and leave room for the
 * button.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingLeft: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  accent: { width: 3, alignSelf: 'stretch', marginVertical: 6, borderRadius: 2 },
  texts: { flex: 1, minWidth: 0, paddingVertical: 6 },
});
