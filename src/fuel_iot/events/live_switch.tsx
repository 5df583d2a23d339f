import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { Text, useTones } from '@/kit';

/** Whether a list goes on by itself, or rests to be read. */
export function LiveSwitch({ on, onChange }: { on: boolean; onChange: (on: boolean) => void }) {
  const t = useT();
  const { quiet, ink } = useTones();
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={t('Live')}
      aria-checked={on}
      onPress={() => onChange(!on)}
      style={({ pressed }) => [styles.switch, pressed && styles.pressed]}
    >
      <View style={[styles.dot, { backgroundColor: on ? TONES.green : TONES.gray }]} />
      <Text variant="caption" weight="bold" color={on ? ink(TONES.green) : quiet}>
        {t(on ? 'Live' : 'Paused')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  switch: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44, paddingHorizontal: 8 },
  pressed: { opacity: 0.6 },
  dot: { width: 9, height: 9, borderRadius: 5 },
});
