import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/icon';
import { useTones } from '@/shell/kit';

import { useEachSecond } from '../elapsed';

/** The fleet is read every 30 s: after three misses what shows is old. */
const OLD_AFTER = 90_000;

/** Says that the vehicles shown are old. `readAt` is when they were last read, in ms; 0 for those that the phone kept. */
export function StaleNotice({ readAt }: { readAt: number }) {
  const t = useT();
  const { error } = useTones();
  const minutes = useEachSecond(() => {
    const age = Date.now() - readAt;
    return age > OLD_AFTER ? Math.floor(age / 60_000) : 0;
  });
  if (!minutes) return null;
  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, { backgroundColor: `${error}1f` }]}>
      <Icon name="warning" size={13} color={error} />
      <Text style={[styles.text, { color: error }]}>
        {t('Cannot contact server.')}
        {readAt ? ` (${minutes} min)` : ''}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12, paddingVertical: 6 },
  text: { flexShrink: 1, fontSize: 12, fontWeight: '600' },
});
