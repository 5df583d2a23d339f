import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useTones } from '@/shell/kit';

/** What shows could not be read again since. */
export function OldNotice() {
  const t = useT();
  const { error } = useTones();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, { backgroundColor: `${error}1f` }]}>
      <Text style={[styles.text, { color: error }]}>{t('Cannot contact server.')}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: 12, paddingVertical: 6 },
  text: { fontSize: 12, fontWeight: '600', textAlign: 'center' },
});
