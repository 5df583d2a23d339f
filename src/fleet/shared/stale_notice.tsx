import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useNetworkStatus } from '@/core/server/network_status';
import { Icon } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';

import { useEachSecond } from './elapsed';

/** The fleet is read every 30 s: after three misses what shows is old. */
const OLD_AFTER = 90_000;
/** How long the first reading may take before what the phone kept is called old. */
const FIRST_READ = 6_000;

interface StaleNoticeProps {
  /** When the vehicles were last read, in ms; 0 for those that the phone kept. */
  readAt: number;
  /** In ms. */
  oldAfter?: number;
}

/** Says that what is shown is old, or will be, as the phone is offline. */
export function StaleNotice({ readAt, oldAfter = OLD_AFTER }: StaleNoticeProps) {
  const t = useT();
  const { error } = useTones();
  const isOnline = useNetworkStatus();
  const [shownAt] = useState(() => Date.now());
  const minutes = useEachSecond(() => {
    const age = Date.now() - (readAt || shownAt);
    return age > (readAt ? oldAfter : FIRST_READ) ? Math.floor(age / 60_000) : -1;
  });
  if (isOnline && minutes < 0) return null;
  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, { backgroundColor: `${error}1f` }]}>
      <Icon name="warning" size={13} color={error} />
      <Text variant="caption" weight="semibold" tone="error" style={styles.text}>
        {t(isOnline ? 'Cannot contact server.' : 'Offline')}
        {readAt && minutes > 0 ? ` (${minutes} min)` : ''}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12, paddingVertical: 6 },
  text: { flexShrink: 1 },
});
