import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface CheckBoxProps {
  /** Shown as given. */
  title: string;
  value: boolean;
  onChange: (value: boolean) => void;
  disabled?: boolean;
}

/** A box and its text; the whole row is pressed. */
export function CheckBox({ title, value, onChange, disabled }: CheckBoxProps) {
  return (
    <Pressable
      role="checkbox"
      aria-checked={value}
      disabled={disabled}
      onPress={() => onChange(!value)}
      style={({ pressed }) => [styles.row, (pressed || disabled) && styles.faint]}
    >
      <CheckMark checked={value} />
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
    </Pressable>
  );
}

/** The box alone, for a row that is a check box by itself. */
export function CheckMark({ checked }: { checked: boolean }) {
  const { fill, quiet } = useTones();
  return (
    <View style={[styles.box, checked ? { backgroundColor: fill, borderColor: fill } : { borderColor: quiet }]}>
      {checked && <Icon glyph="tnvaccept" size={16} color={TONES.white} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  faint: { opacity: 0.6 },
  title: { flex: 1, minWidth: 0 },
  box: { width: 24, height: 24, borderRadius: 6, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
});
