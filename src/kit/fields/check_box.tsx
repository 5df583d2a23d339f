import { Pressable, StyleSheet, View } from 'react-native';

import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface CheckBoxProps {
  /** Shown as given. */
  title: string;
  /** A second, smaller line. */
  subtitle?: string;
  glyph?: Glyph;
  value: boolean;
  onChange: (value: boolean) => void;
  /** Its text is crossed out once it is checked, as on a list of what is to be done. */
  crossed?: boolean;
  disabled?: boolean;
}

/** A box and its text; the whole row is pressed. */
export function CheckBox({ title, subtitle, glyph, value, onChange, crossed, disabled }: CheckBoxProps) {
  const isDone = crossed && value;
  const { quiet } = useTones();
  return (
    <Pressable
      role="checkbox"
      aria-checked={value}
      disabled={disabled}
      onPress={() => onChange(!value)}
      style={({ pressed }) => [styles.row, (pressed || disabled) && styles.faint]}
    >
      <CheckMark checked={value} />
      {glyph ? <Icon glyph={glyph} size={16} color={quiet} /> : null}
      <View style={styles.title}>
        <Text numberOfLines={subtitle ? 1 : 2} tone={isDone ? 'quiet' : undefined} style={isDone && styles.crossed}>
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={1} variant="caption" tone="quiet">
            {subtitle}
          </Text>
        ) : null}
      </View>
    </Pressable>
  );
}

/** The box alone, for a row that is a check box by itself. "mixed" is a group of which some are checked. */
export function CheckMark({ checked }: { checked: boolean | 'mixed' }) {
  const { fill, quiet } = useTones();
  return (
    <View
      style={[
        styles.box,
        checked ? { backgroundColor: fill, borderColor: fill } : { borderColor: quiet },
        checked === 'mixed' && styles.faint,
      ]}
    >
      {checked === true && <Icon glyph="tnvaccept" size={16} color={TONES.white} />}
      {checked === 'mixed' && <View style={styles.dash} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  faint: { opacity: 0.6 },
  dash: { width: 12, height: 3, borderRadius: 2, backgroundColor: TONES.white },
  title: { flex: 1, minWidth: 0 },
  crossed: { textDecorationLine: 'line-through' },
  box: { width: 24, height: 24, borderRadius: 6, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
});
