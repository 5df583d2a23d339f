import { Pressable, StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';
import { device } from '@/platform/device';

/** A number that a press dials. */
export function DriverPhone({ phone }: { phone: string }) {
  const t = useT();
  const { tint } = useTones();
  const dial = () =>
    // Not every device has a telephone; the number is what is left to use.
    device.openAddress(`tel:${phone}`).catch(() => Alert.alert(t('Phone'), phone));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('Call')} ${phone}`}
      onPress={dial}
      style={({ pressed }) => [styles.phone, pressed && styles.pressed]}
    >
      <Icon name="phone1" size={14} color={tint} />
      <Text weight="semibold" tone="tint">
        {phone}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  phone: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 6, minWidth: 44, minHeight: 44 },
  pressed: { opacity: 0.6 },
});
