import { useRef } from 'react';
import { StyleSheet, TextInput, View, type TextStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { IconButton, useTones } from '@/kit';
import { ENTRY, useFieldBox } from '@/kit/fields/field_frame';
import { useBottomInset } from '@/kit/frame/insets';

import type { useAssistant } from './use_assistant';

/** Where the question is typed, in as many lines as it takes. */
export function QuestionBar({ assistant }: { assistant: ReturnType<typeof useAssistant> }) {
  const t = useT();
  const { colors, fill, quiet } = useTones();
  const inset = useBottomInset();
  const { typed, setTyped, isWaiting, ask } = assistant;
  const entry = useRef<TextInput>(null);
  const submit = () => {
    ask?.();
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
      <View style={[useFieldBox({ disabled: isWaiting }), styles.box]}>
        <TextInput
          ref={entry}
          accessibilityLabel={t('Ask a question…')}
          placeholder={t('Ask a question…')}
          placeholderTextColor={quiet}
          value={typed}
          onChangeText={setTyped}
          maxLength={2000}
          multiline
          editable={!isWaiting}
          submitBehavior="submit"
          // What a browser goes by: its return key sends, with shift it begins a line.
          blurOnSubmit
          returnKeyType="send"
          onSubmitEditing={submit}
          style={[ENTRY, styles.entry, { color: colors.text }]}
        />
      </View>
      <IconButton
        glyph="paperplane"
        label="Send"
        color={TONES.white}
        onPress={submit}
        disabled={!ask}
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
