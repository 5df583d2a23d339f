import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';

import { Button, type ButtonProps } from '../buttons/button';

/** The two buttons that end a sheet or dialog: "Cancel", and the one that is described. */
export function Answers({ onCancel, ...accept }: ButtonProps & { onCancel: () => void }) {
  const t = useT();
  return (
    <View style={styles.answers}>
      <Button title={t('Cancel')} variant="secondary" onPress={onCancel} style={styles.answer} />
      <Button {...accept} style={styles.answer} />
    </View>
  );
}

const styles = StyleSheet.create({
  answers: { flexDirection: 'row', gap: 10 },
  answer: { flex: 1 },
});
