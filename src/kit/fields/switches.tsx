import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';

import { useTones } from '../look/tones';

interface FormSwitchProps {
  label: string;
  value: boolean;
  onChange: (value: boolean) => void;
  hint?: string;
  accent?: string;
  disabled?: boolean;
}

/** The whole row is the switch: its own part would be too small for a thumb. */
export function FormSwitch({ label, value, onChange, hint, accent, disabled }: FormSwitchProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones(accent);
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={t(label)}
      aria-checked={value}
      disabled={disabled}
      onPress={() => onChange(!value)}
      style={({ pressed }) => [
        styles.row,
        { borderTopColor: colors.divider },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <View style={styles.texts}>
        <Text style={[styles.label, { color: colors.text }]}>{t(label)}</Text>
        {hint ? <Text style={[styles.hint, { color: quiet }]}>{t(hint)}</Text> : null}
      </View>
      <View style={[styles.track, { backgroundColor: value ? `${tint}88` : colors.disabled }]}>
        <View style={[styles.knob, value ? { backgroundColor: tint, marginLeft: 20 } : styles.off]} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.5 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  label: { fontSize: 13, fontWeight: '600' },
  hint: { fontSize: 11, lineHeight: 15 },
  track: { width: 44, height: 24, borderRadius: 12, padding: 2 },
  knob: { width: 20, height: 20, borderRadius: 10 },
  off: { backgroundColor: '#fff' },
});
