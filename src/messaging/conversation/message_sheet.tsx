/*
 * Offers the actions on one message: quick reactions, answering, forwarding, copying and, for the
 * user's own, deleting. The sheet is open for as long as it is given a message, and its content
 * exists only then. Each action first closes the sheet and then does its work. Reactions, answers
 * and deletions look the message up again with `latest`, since the sheet may hold an older state
 * of it, for example from before the server gave it a number.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type Translate, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { Sheet, Text, useTones } from '@/kit';
import { device } from '@/platform/device';

import { previewOf } from '../chat/media_token';
import type { ChatMessage } from '../chat/records';
import { sayIfUnsent } from '../chat/say_if_unsent';
import { deleteMessage, latest, react, setReplyTo } from '../chat/sending';

/**
 * Each emoji is also the key of its button, so none may stand here twice.
 */
const QUICK = ['👍', '❤️', '😂', '😮', '😢', '🙏'];

interface MessageSheetProps {
  /** Undefined while it is closed. */
  message: ChatMessage | undefined;
  /**
   * Called before every action as well as when the sheet is dismissed, so it must do no more than
   * close.
   */
  onClose: () => void;
  /** The reaction is to be any other emoji. */
  onReactOther: (message: ChatMessage) => void;
  /** With the message as it was written. */
  onForward: (text: string) => void;
}

/** What can be done with one message. */
export function MessageSheet({ message, onClose, ...actions }: MessageSheetProps) {
  const t = useT();
  return (
    <Sheet visible={message !== undefined} onClose={onClose} title={t('Message')}>
      {message && <Actions message={message} onClose={onClose} {...actions} />}
    </Sheet>
  );
}

/**
 * The added type rules out the undefined message that the sheet itself accepts. Forwarding and
 * copying take the text as written, media token included, while the line at the top shows its
 * preview. A copy that fails is passed over in silence.
 */
function Actions({ message, onClose, onReactOther, onForward }: MessageSheetProps & { message: ChatMessage }) {
  const t = useT();
  const { colors, quiet } = useTones();
  // Closing comes first because some actions open something else: the emoji picker, the forwarding
  // window or the question before deleting. The action still has its message after the owner has
  // dropped it, since the closure keeps it.
  const run = (action: () => void) => () => {
    onClose();
    action();
  };
  return (
    <>
      <Text numberOfLines={1} variant="small" tone="quiet">
        {previewOf(message.message)}
      </Text>
      <View style={styles.reactions}>
        {QUICK.map((emoji) => (
          <Pressable
            key={emoji}
            accessibilityRole="button"
            onPress={run(() => sayIfUnsent(react(latest(message), emoji), t))}
            style={({ pressed }) => [styles.reaction, pressed && { backgroundColor: colors.surfaceSecondary }]}
          >
            <Text allowFontScaling={false} variant="display">
              {emoji}
            </Text>
          </Pressable>
        ))}
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('Other reaction')}
          onPress={run(() => onReactOther(message))}
          style={[styles.reaction, styles.other, { borderColor: colors.border }]}
        >
          <Icon glyph="plus" size={18} color={quiet} />
        </Pressable>
      </View>
      <View>
        <Action label="Reply" glyph="reply1" onPress={run(() => setReplyTo(latest(message)))} />
        <Action label="Forward" glyph="forward1" onPress={run(() => onForward(message.message))} />
        <Action label="Copy" glyph="file1" onPress={run(() => void device.copyText(message.message).catch(() => {}))} />
        {message.fromMe && <Action label="Delete" glyph="trash1" danger onPress={run(() => askToDelete(message, t))} />}
      </View>
    </>
  );
}

/**
 * Nothing is deleted until the second button is pressed. `latest` is called at that moment and not
 * when the question appears, so a change that came in between is taken into account.
 */
function askToDelete(message: ChatMessage, t: Translate) {
  Alert.alert(t('Delete message'), t('This message will be removed.'), [
    { text: t('Cancel'), style: 'cancel' },
    { text: t('Delete'), style: 'destructive', onPress: () => void sayIfUnsent(deleteMessage(latest(message)), t) },
  ]);
}

/**
 * Takes the key of a text and translates it here, so callers pass the English words. `danger`
 * changes only the colours; the question before deleting comes from the handler.
 */
function Action({
  label,
  glyph,
  danger,
  onPress,
}: {
  label: TextKey;
  glyph: Glyph;
  danger?: boolean;
  onPress: () => void;
}) {
  const t = useT();
  const { colors, error, tint } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.action, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      <Icon glyph={glyph} size={20} color={danger ? error : tint} style={styles.glyph} />
      <Text variant="large" weight="medium" tone={danger ? 'error' : undefined}>
        {t(label)}
      </Text>
    </Pressable>
  );
}

/**
 * Six quick reactions and the plus make seven circles of 44, together 308. At the full width of
 * 380 the remaining 72 are shared out as six gaps of 12.
 */
const styles = StyleSheet.create({
  reactions: { flexDirection: 'row', justifyContent: 'space-between', maxWidth: 380 },
  reaction: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  other: { borderWidth: 1 },
  action: { flexDirection: 'row', alignItems: 'center', gap: 14, minHeight: 48, borderRadius: 10 },
  glyph: { width: 24, textAlign: 'center' },
});
