/*
 * Builds the bar at the foot of a conversation, where a message is typed, spoken or attached.
 * `Composer` holds the sending of files and the voice note, and shows one of three things: a
 * notice if the group is gone, the recording while one runs, or the field for writing. Each change
 * of the text goes both into state and into `drafts`, from which it comes back when the
 * conversation is opened again.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, TextInput, View, type TextStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { msSince } from '@/core/time/since';
import { IconButton, Text, TONES, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { ENTRY } from '@/kit/fields/field_frame';
import { Notice } from '@/kit/states/notice';

import { notifyTyping } from '../chat/conversations';
import { groupIdOf, isGroupKey, type ConversationKey } from '../chat/records';
import { sendText } from '../chat/sending';
import { useChatSelector } from '../chat/store';
import { useConnection } from '../chat/use_connection';
import { AttachButton } from './composer_attach';
import { Recording, useVoiceNote } from './composer_recording';
import { ReplyBar } from './composer_reply';
import { drafts } from './drafts';
import { EmojiPicker } from './emoji_picker';
import { useFileSending } from './file_sending';
import { SecondButton } from './second_button';

/** Where a message is written, or spoken. */
export function Composer({ conversation }: { conversation: ConversationKey }) {
  const { colors } = useTones();
  const bottom = useBottomInset();
  // Held here and not in `Writing`, which leaves the screen while a note is recorded; picked files
  // and voice notes go out through the same `send`.
  const files = useFileSending(conversation);
  const note = useVoiceNote(files.send);
  const t = useT();
  if (useIsGone(conversation)) {
    return (
      <View style={{ backgroundColor: colors.surface, paddingBottom: bottom }}>
        <Notice>{t('You are no longer in this group.')}</Notice>
      </View>
    );
  }
  return (
    <View
      style={[styles.bar, { backgroundColor: colors.surface, borderTopColor: colors.divider, paddingBottom: bottom }]}
    >
      <ReplyBar conversation={conversation} />
      {note.isRecording ? (
        <Recording note={note} />
      ) : (
        <Writing conversation={conversation} files={files} onRecord={note.start} />
      )}
    </View>
  );
}

/** A group that was deleted, or that the user has left: while it was open, or before. */
function useIsGone(conversation: ConversationKey): boolean {
  const isHeld = useChatSelector(({ groups }) => isGroupKey(conversation) && groupIdOf(conversation) in groups);
  const [wasHeld, setWasHeld] = useState(isHeld);
  // Set while drawing, which React allows for a component's own state; without the test of
  // `wasHeld` it would draw again without end.
  if (isHeld && !wasHeld) setWasHeld(true);
  // By then the server has named all groups.
  const isAnswered = useConnection() === 'ready';
  // A group that was here and has vanished is gone at once. One not seen so far may merely not
  // have arrived yet, as when a notification opens the screen early, so that case waits for
  // "ready". A conversation with a person is never gone.
  return isGroupKey(conversation) && !isHeld && (wasHeld || isAnswered);
}

interface WritingProps {
  conversation: ConversationKey;
  files: ReturnType<typeof useFileSending>;
  onRecord: () => void;
}

/** The other side hears of the typing no more often than this. */
const TYPING_EVERY = 2500;

function Writing({ conversation, files, onRecord }: WritingProps) {
  const t = useT();
  const { colors, fill, quiet } = useTones();
  // Read once, at the first drawing: another conversation draws the whole screen anew, so this
  // need not follow `conversation`.
  const [text, setText] = useState(() => drafts.get(conversation) ?? '');
  const [isPicking, setPicking] = useState(false);
  // The time of the last notice, in a ref because nothing drawn depends on it; 0 lies so far back
  // that the first letter is told at once.
  const toldAt = useRef(0);
  const entry = useRef<TextInput>(null);

  // Sending and the emoji picker call this directly, so only typing in the field is told to the
  // other side.
  const change = (next: string) => {
    setText(next);
    drafts.set(conversation, next);
  };
  const type = (next: string) => {
    change(next);
    // Letters at 0, 1000 and 2600 ms after the first are told at 0 and 2600. Emptying the field
    // tells nothing.
    if (!next || msSince(toldAt.current) <= TYPING_EVERY) return;
    toldAt.current = Date.now();
    notifyTyping(conversation);
  };
  const send = () => {
    sendText(conversation, text);
    // Empties the draft too, or the sent text would be back at the next opening.
    change('');
    // In a browser the button has taken the focus, and the keyboard would go.
    entry.current?.focus();
  };
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('Emoji')}
        onPress={() => setPicking(true)}
        style={styles.emoji}
      >
        <Text allowFontScaling={false} variant="figure">
          😊
        </Text>
      </Pressable>
      <AttachButton busy={files.busy} onPick={files.send} />
      <View style={[styles.box, { backgroundColor: colors.background }]}>
        <TextInput
          ref={entry}
          multiline
          accessibilityLabel={t('Type a message...')}
          placeholder={t('Type a message...')}
          placeholderTextColor={quiet}
          value={text}
          onChangeText={type}
          style={[ENTRY, styles.entry, { color: colors.text }]}
        />
      </View>
      {text.trim() ? (
        <IconButton
          glyph="paperplane"
          label="Send"
          color={TONES.white}
          onPress={send}
          style={{ backgroundColor: fill }}
        />
      ) : (
        <SecondButton glyph="microphone" label="Voice message" onPress={onRecord} />
      )}
      <EmojiPicker
        visible={isPicking}
        onClose={() => setPicking(false)}
        onPick={(emoji) => {
          // The emoji goes to the end of the text, wherever the cursor stands.
          change(text + emoji);
          setPicking(false);
        }}
      />
    </View>
  );
}

/** Grows with its lines; a phone's does so by itself. */
const GROWING = { fieldSizing: 'content' } as TextStyle;

const styles = StyleSheet.create({
  bar: { borderTopWidth: StyleSheet.hairlineWidth },
  row: { flexDirection: 'row', alignItems: 'flex-end', padding: 4 },
  emoji: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  box: { flex: 1, minWidth: 0, marginHorizontal: 4, paddingHorizontal: 14, paddingVertical: 4, borderRadius: 22 },
  entry: {
    ...GROWING,
    flex: undefined,
    minHeight: 36,
    maxHeight: 100,
    paddingVertical: 8,
    textAlignVertical: 'center',
  },
});
