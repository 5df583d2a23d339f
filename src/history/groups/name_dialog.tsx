import { useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';

import { Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { Button, FormField, Text, useTones } from '@/kit';

interface NameDialogProps {
  title: string;
  /** The present one, if there is any. */
  name?: string;
  busy: boolean;
  onSave: (name: string) => void;
  onClose: () => void;
}

export function NameDialog({ title, name = '', busy, onSave, onClose }: NameDialogProps) {
  const t = useT();
  const { colors } = useTones();
  const [typed, setTyped] = useState(name);
  const wanted = typed.trim();
  const save = () => {
    if (wanted && !busy) onSave(wanted);
  };
  return (
    <Overlay onClose={onClose}>
      <KeyboardAvoidingView behavior="padding" style={styles.veil}>
        <View role="dialog" aria-label={title} style={[styles.panel, { backgroundColor: colors.surface }]}>
          <Text accessibilityRole="header" variant="heading" weight="bold">
            {title}
          </Text>
          <FormField
            value={typed}
            onChange={setTyped}
            placeholder={t('Group name')}
            autoCapitalize="sentences"
            autoFocus
            onSubmit={save}
          />
          <View style={styles.buttons}>
            <Button title={t('Cancel')} variant="secondary" onPress={onClose} style={styles.button} />
            <Button title={t('Save')} loading={busy} disabled={!wanted} onPress={save} style={styles.button} />
          </View>
        </View>
      </KeyboardAvoidingView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  veil: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: '#0000008c' },
  panel: { width: '100%', maxWidth: 380, padding: 20, gap: 16, borderRadius: 16 },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});
