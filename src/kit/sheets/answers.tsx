import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';

import { Button, type ButtonProps } from '../buttons/button';

interface AnswersProps extends ButtonProps {
  onCancel: () => void;
  /** What was asked for is under way and can't be called off. */
  final?: boolean;
}

/** The two buttons that end a sheet or dialog: "Cancel", and the one that is described. */
export function Answers({ onCancel, final, ...accept }: AnswersProps) {
  const t = useT();
  return (
    <View style={styles.answers}>
      <Button title={t('Cancel')} variant="secondary" disabled={final} onPress={onCancel} style={styles.answer} />
      <Button {...accept} style={styles.answer} />
    </View>
  );
}

const styles = StyleSheet.create({
  answers: { flexDirection: 'row', gap: 10 },
  answer: { flex: 1 },
});
