import { useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, TextInput, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import { isSecurityCode } from './sending';

interface CodeDialogProps {
  /** What the code is asked for. */
  action: string;
  onClose: () => void;
  onUnlock: () => void;
}

/** Asks for the security code. Only its buttons close it: a slip of the finger must not look like a refusal. */
export function CodeDialog({ action, onClose, onUnlock }: CodeDialogProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const [typed, setTyped] = useState('');
  const handleSecretCodeSubmit = () => {
    if (isSecurityCode(typed)) onUnlock();
    else Alert.alert(t('Incorrect code'), t('The security code is invalid'));
  };
  return (
    <Overlay>
      <KeyboardAvoidingView behavior="padding" style={styles.backdrop}>
        <View role="dialog" aria-label={t('Security code')} style={[styles.card, { backgroundColor: colors.surface }]}>
          <View style={styles.lock}>
            <Icon name="lock" size={28} color={TONES.red} />
          </View>
          <Text accessibilityRole="header" variant="heading" weight="bold" style={styles.title}>
            {t('Security code')}
          </Text>
          <Text tone="quiet" style={styles.text}>
            {t('Enter the security code for')} {t(action).toLowerCase()}
          </Text>
          <TextInput
            accessibilityLabel={t('Secret code')}
            placeholder={t('Secret code')}
            placeholderTextColor={quiet}
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={handleSecretCodeSubmit}
            submitBehavior="submit"
            secureTextEntry
            autoFocus
            autoCapitalize="none"
            autoCorrect={false}
            // Neither the browser nor the phone may offer to keep it.
            autoComplete="one-time-code"
            importantForAutofill="no"
            style={[
              styles.input,
              { color: colors.text, backgroundColor: colors.inputBackground, borderColor: colors.inputBorder },
            ]}
          />
          <View style={styles.buttons}>
            <Button title={t('Cancel')} variant="secondary" onPress={onClose} style={styles.button} />
            <Button title={t('Validate')} accent={TONES.red} onPress={handleSecretCodeSubmit} style={styles.button} />
          </View>
        </View>
      </KeyboardAvoidingView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#0000008c' },
  card: { width: '100%', maxWidth: 360, padding: 20, gap: 10, borderRadius: 20, alignItems: 'center' },
  lock: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: `${TONES.red}20`,
  },
  title: { textAlign: 'center' },
  text: { lineHeight: 20, textAlign: 'center' },
  input: {
    alignSelf: 'stretch',
    minHeight: 48,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 10,
    fontSize: TEXT_SIZES.title,
    textAlign: 'center',
  },
  buttons: { alignSelf: 'stretch', flexDirection: 'row', gap: 10, marginTop: 6 },
  button: { flex: 1 },
});
