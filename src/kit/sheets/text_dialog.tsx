import { useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { FormField } from '../fields/fields';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Answers } from './answers';

interface TextDialogProps {
  /** All texts are shown as given. */
  title: string;
  text?: string;
  glyph?: Glyph;
  placeholder?: string;
  /** What the field begins with. */
  initial?: string;
  /** Of the button that goes on; default "Save". */
  accept?: string;
  /** A code: hidden, taken as it is typed, offered to no keyboard's memory. Only the buttons end the dialog. */
  secret?: boolean;
  /** An empty field is an answer too. */
  optional?: boolean;
  /** The text may be long. */
  multiline?: boolean;
  /** A command for a machine: the keyboard changes nothing in it. */
  exact?: boolean;
  /** What was typed is being stored: a refusal must find it. */
  busy?: boolean;
  /** For an owner who offers the text again after a "Cancel". */
  onType?: (typed: string) => void;
  /** The dialog stays, with what was typed, until its owner takes it away. */
  onAccept: (typed: string) => void;
  onClose: () => void;
}

/** A secret is typed again in the same field, and neither the browser nor the phone may offer to keep it. */
const SECRET = {
  secure: true,
  autoComplete: 'one-time-code',
  importantForAutofill: 'no',
  submitBehavior: 'submit',
} as const;

/** Asks for a text, of one line unless it is `multiline`. */
export function TextDialog(props: TextDialogProps) {
  const { title, text, glyph, placeholder, initial = '', accept, secret, optional, busy, onAccept, onClose } = props;
  const t = useT();
  const { colors, tint } = useTones();
  const [typed, setTyped] = useState(initial);
  const answer = secret ? typed : typed.trim();
  const isMissing = !answer && !optional;
  const submit = () => {
    if (!isMissing && !busy) onAccept(answer);
  };
  return (
    <Overlay label={[title, text].filter(Boolean).join('\n')} onClose={secret || busy ? undefined : onClose}>
      <KeyboardAvoidingView behavior="padding" style={styles.veil}>
        <View style={[styles.panel, { backgroundColor: colors.surface }]}>
          {glyph ? (
            <View style={[styles.circle, { backgroundColor: `${tint}20` }]}>
              <Icon glyph={glyph} size={28} color={tint} />
            </View>
          ) : null}
          <Text accessibilityRole="header" variant="heading" weight="bold" style={glyph ? styles.centred : undefined}>
            {title}
          </Text>
          {text ? (
            <Text tone="quiet" style={glyph ? styles.centred : undefined}>
              {text}
            </Text>
          ) : null}
          <FormField
            {...(secret ? SECRET : { autoCapitalize: props.exact ? 'none' : 'sentences' })}
            value={typed}
            onChange={(entered) => {
              setTyped(entered);
              props.onType?.(entered);
            }}
            placeholder={placeholder ?? title}
            autoFocus
            multiline={props.multiline}
            lines={props.exact ? 3 : 7}
            onSubmit={submit}
          />
          <Answers
            title={accept ?? t('Save')}
            loading={busy}
            final={busy}
            disabled={isMissing}
            onPress={submit}
            onCancel={onClose}
          />
        </View>
      </KeyboardAvoidingView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  veil: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#0000008c' },
  panel: { width: '100%', maxWidth: 380, padding: 20, gap: 14, borderRadius: 16 },
  circle: {
    alignSelf: 'center',
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
  },
  centred: { textAlign: 'center' },
});
