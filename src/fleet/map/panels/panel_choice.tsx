/*
 * Draws one pressable line with an optional icon and count. It keeps no state: the owner says
 * whether it is chosen, and has to change that itself after a press.
 */
import { Pressable, StyleSheet } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';
import { Text, useTones } from '@/kit';

interface PanelChoiceProps {
  /**
   * A radio is one of several lines, a switch stands alone; screen readers hear the state of both
   * from `aria-checked`.
   */
  role?: 'radio' | 'switch';
  icon?: GlyphName;
  label: string;
  /** At the end of the line. */
  count?: string;
  chosen: boolean;
  onPress: () => void;
}

/** A line of a floating panel, coloured while it is chosen. */
export function PanelChoice({ role = 'radio', icon, label, count, chosen, onPress }: PanelChoiceProps) {
  const colors = useColors();
  const { quiet, tint } = useTones();
  // For the icon and the count, which are quieter than the label until the line is chosen.
  const soft = { color: chosen ? tint : quiet };
  return (
    <Pressable
      accessibilityRole={role}
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        chosen && { backgroundColor: colors.primaryLight },
        pressed && styles.pressed,
      ]}
    >
      {icon && <Icon name={icon} size={18} color={soft.color} />}
      <Text numberOfLines={1} weight="semibold" color={chosen ? tint : colors.text} style={styles.label}>
        {label}
      </Text>
      {count && (
        <Text variant="small" style={[styles.count, soft]}>
          {count}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The label takes the free width, which pushes the count to the end.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 45, paddingHorizontal: 14 },
  label: { flex: 1 },
  count: { fontVariant: ['tabular-nums'] },
  pressed: { opacity: 0.6 },
});
