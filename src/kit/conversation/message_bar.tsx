import { useRef } from 'react';
import { StyleSheet, TextInput, View, type TextStyle } from 'react-native';

import type { TextKey } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { IconButton } from '../buttons/icon_button';
import { ENTRY, useFieldBox } from '../fields/field_frame';
import { useBottomInset } from '../frame/insets';
import { useTones } from '../look/tones';

interface MessageBarProps {
  value: string;
  onChange: (text: string) => void;
  placeholder: string;
  /** Left out while nothing can be sent. */
  onSend?: () => void;
  sending?: boolean;
  /** Nothing can be typed. */
  locked?: boolean;
  /** The return key sends; it begins a line otherwise. */
  returnSends?: boolean;
  maxLength?: number;
  /** The text is a command for a machine: one line, which is typed in capitals and never corrected. */
  commands?: boolean;
  /** How the button looks and is called where there are other ways to send. */
  sender?: { glyph: Glyph; label: TextKey };
}

const SENDER = { glyph: 'paperplane', label: 'Send' } as const;

/** The `footer` of a conversation: where the next text is typed, in as many lines as it takes. */
export function MessageBar({
  value,
  onChange,
  placeholder,
  onSend,
  sending,
  locked = false,
  returnSends,
  maxLength,
  commands,
  sender = SENDER,
}: MessageBarProps) {
  const { colors, fill, quiet } = useTones();
  const inset = useBottomInset();
  const entry = useRef<TextInput>(null);
  const submit = () => {
    onSend?.();
    // A browser has just taken the focus away. A phone hides its keyboard while nothing can be typed.
    setTimeout(() => entry.current?.focus(), 50);
  };
  return (
    <View
      style={[
        styles.bar,
        { backgroundColor: colors.surface, borderTopColor: colors.border, paddingBottom: Math.max(8, inset) },
      ]}
    >
      <View style={[useFieldBox({ disabled: locked }), styles.box]}>
        <TextInput
          ref={entry}
          accessibilityLabel={placeholder}
          placeholder={placeholder}
          placeholderTextColor={quiet}
          value={value}
          onChangeText={onChange}
          maxLength={maxLength}
          multiline={!commands}
          {...(commands && { autoCapitalize: 'characters', autoCorrect: false, spellCheck: false })}
          editable={!locked}
          // The second is what a browser goes by: its return key sends, with shift it begins a line.
          {...(returnSends && { submitBehavior: 'submit', blurOnSubmit: true, returnKeyType: 'send' })}
          onSubmitEditing={returnSends ? submit : undefined}
          style={[ENTRY, styles.entry, { color: colors.text }]}
        />
      </View>
      <IconButton
        {...sender}
        color={TONES.white}
        onPress={submit}
        busy={sending}
        disabled={!onSend}
        style={{ backgroundColor: fill }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
    paddingHorizontal: 12,
    paddingTop: 8,
  },
  box: { flex: 1 },
  // A browser's entry keeps its first height unless it is told to grow with its text.
  entry: { maxHeight: 120, paddingVertical: 12, fieldSizing: 'content' } as TextStyle,
});
