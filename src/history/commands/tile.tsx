import { ActivityIndicator, Pressable, StyleSheet, Text, View, type DimensionValue } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/icon';
import { useTones } from '@/shell/kit';

interface CommandTileProps {
  label: string;
  icon: string;
  color: string;
  /** Share of the row. */
  width: DimensionValue;
  /** A card of its own, in place of a plain button. */
  card?: boolean;
  running: boolean;
  disabled: boolean;
  /** Grey; it can still be pressed, and tells why nothing happens. */
  missing?: boolean;
  onPress: () => void;
}

/** One thing that a vehicle can be told to do. */
export function CommandTile({
  label,
  icon,
  color,
  width,
  card = false,
  running,
  disabled,
  missing = false,
  onPress,
}: CommandTileProps) {
  const t = useT();
  const { colors } = useTones();
  const ink = missing ? '#9ca3af' : color;
  return (
    <View style={{ width }}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t(label)}
        aria-busy={running}
        disabled={disabled}
        onPress={onPress}
        style={({ pressed }) => [
          styles.tile,
          card && {
            backgroundColor: colors.surface,
            borderWidth: StyleSheet.hairlineWidth,
            borderColor: colors.border,
          },
          card && styles.card,
          missing && styles.missing,
          disabled && !running && styles.waiting,
          pressed && { backgroundColor: colors.surfaceSecondary },
        ]}
      >
        <View style={[styles.circle, { backgroundColor: `${ink}20` }]}>
          {running ? <ActivityIndicator size="small" color={ink} /> : <Icon name={icon} size={20} color={ink} />}
        </View>
        <Text
          numberOfLines={2}
          maxFontSizeMultiplier={1.3}
          style={[styles.label, { color: missing ? '#9ca3af' : colors.text }]}
        >
          {t(label)}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    margin: 4,
    paddingVertical: 8,
    paddingHorizontal: 2,
    gap: 6,
    borderRadius: 12,
    alignItems: 'center',
  },
  card: { paddingVertical: 12, paddingHorizontal: 6 },
  missing: { opacity: 0.4 },
  waiting: { opacity: 0.6 },
  circle: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: 12, lineHeight: 15, fontWeight: '600', textAlign: 'center' },
});
