/*
 * Draws a centred strip saying that the server could not be reached, with a Retry button only
 * where the caller passes onRetry. Its polite live region lets a screen reader announce it without
 * cutting off what is being said.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Button, Text, useTones } from '@/kit';

/** Something on this page could not be read, or not again since. */
export function OldNotice({ onRetry }: { onRetry?: () => void }) {
  const t = useT();
  // Needs to be a six-digit hex colour, since the background appends 1f as alpha.
  const { error } = useTones();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, { backgroundColor: `${error}1f` }]}>
      <Text variant="caption" weight="semibold" tone="error" style={styles.text}>
        {t('Cannot contact server.')}
      </Text>
      {onRetry && <Button title={t('Retry')} variant="ghost" onPress={onRetry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 6,
  },
  text: { flexShrink: 1, textAlign: 'center' },
});
