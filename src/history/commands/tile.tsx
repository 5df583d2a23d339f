import { ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TEXT_SIZES, TONES, useTones } from '@/kit';

interface CommandTileProps {
  label: TextKey;
  icon: GlyphName;
  color: string;
  /** A card of its own, three to a row; plain buttons stand four to a row. */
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
  card = false,
  running,
  disabled,
  missing = false,
  onPress,
}: CommandTileProps) {
  const t = useT();
  const { colors } = useTones();
  const { fontScale } = useWindowDimensions();
  const ink = missing ? TONES.gray : color;
  // A quarter of a small phone holds the longest words in plain size alone.
  const width = card || fontScale > 1 ? '33.33%' : '25%';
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
          {running ? (
            <ActivityIndicator aria-hidden size="small" color={ink} />
          ) : (
            <Icon name={icon} size={20} color={ink} />
          )}
        </View>
        <Text
          numberOfLines={2}
          maxFontSizeMultiplier={1.3}
          variant="note"
          weight="semibold"
          color={missing ? TONES.gray : colors.text}
          style={[styles.label, card && styles.cardLabel]}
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
    margin: 2,
    paddingVertical: 8,
    gap: 6,
    borderRadius: 12,
    alignItems: 'center',
  },
  card: { margin: 4, paddingVertical: 12, paddingHorizontal: 6 },
  missing: { opacity: 0.4 },
  waiting: { opacity: 0.6 },
  circle: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  // Some scripts have marks above and below their letters, which a phone cuts off outside of the line.
  label: { lineHeight: 16, textAlign: 'center' },
  cardLabel: { fontSize: TEXT_SIZES.caption, lineHeight: 17 },
});
