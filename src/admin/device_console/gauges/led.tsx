import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Text } from '@/kit';

import { DK } from '../palette';

interface LedProps {
  label: TextKey;
  /** Left out while nobody knows. */
  on?: boolean;
  color?: string;
}

/** A lamp, one of five in a row. */
export function Led({ label, on, color = DK.green }: LedProps) {
  const t = useT();
  const state = on === undefined ? 'Unknown' : on ? 'On' : 'Off';
  return (
    <View accessible role="img" accessibilityLabel={`${t(label)}: ${t(state)}`} style={styles.led}>
      <View
        style={[
          styles.lamp,
          on ? { backgroundColor: color, borderColor: color, boxShadow: `0 0 8px ${color}` } : styles.dark,
          on === undefined && styles.unknown,
        ]}
      />
      <Text numberOfLines={1} variant="tiny" weight="semibold" color={DK.dim}>
        {t(label)}
      </Text>
    </View>
  );
}

const DARK = '#233047';

const styles = StyleSheet.create({
  led: { width: '20%', alignItems: 'center', gap: 5, paddingVertical: 6 },
  lamp: { width: 16, height: 16, borderRadius: 8, borderWidth: 1.5 },
  dark: { backgroundColor: DARK, borderColor: DARK },
  unknown: { borderColor: '#2a3a58', borderStyle: 'dashed' },
});
