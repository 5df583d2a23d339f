import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';

/** The road sign. */
export function SpeedLimit({ limit, size }: { limit: number; size: number }) {
  const t = useT();
  return (
    <View
      accessible
      accessibilityLabel={`${t('Speed limit')} ${limit}`}
      style={[styles.sign, { width: size, height: size, borderRadius: size / 2, borderWidth: size / 11 }]}
    >
      <Text allowFontScaling={false} style={[styles.limit, { fontSize: size * (limit > 99 ? 0.36 : 0.42) }]}>
        {limit}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  sign: { alignItems: 'center', justifyContent: 'center', borderColor: '#ef4444', backgroundColor: '#fff' },
  limit: { color: '#000', fontWeight: 'bold' },
});
