import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';

/** The road sign. */
export function SpeedLimit({ limit, size }: { limit: number; size: number }) {
  const t = useT();
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${t('Speed limit')} ${limit}`}
      style={[styles.sign, { width: size, height: size, borderRadius: size / 2, borderWidth: size / 11 }]}
    >
      <Text
        allowFontScaling={false}
        weight="bold"
        style={[styles.limit, { fontSize: size * (limit > 99 ? 0.36 : 0.42) }]}
      >
        {limit}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  sign: { alignItems: 'center', justifyContent: 'center', borderColor: TONES.red, backgroundColor: TONES.white },
  limit: { color: '#000' },
});
