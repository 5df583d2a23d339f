import { ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TEXT_SIZES, TONES, useTones } from '@/kit';

interface CommandTileProps {
  label: TextKey;
  icon: GlyphName;
  color: string;
  /** A card of its own. */
  card?: boolean;
  /** How many stand in a row. */
  columns: number;
  running: boolean;
  disabled: boolean;
  /** Grey; it can still be pressed, and tells why nothing happens. */
  missing?: boolean;
  onPress: () => void;
}

/** What a letter takes in a label, in plain size, and what stands beside the labels of a row of four. */
const [LETTER, BESIDE] = [7, 60];

/** How many plain buttons with these labels stand in a row: four, unless that would break a word. */
export function useColumns(labels: readonly TextKey[]) {
  const t = useT();
  const { width, fontScale } = useWindowDimensions();
  const longest = Math.max(...labels.flatMap((label) => t(label).split(/\s/)).map((word) => word.length));
  return 4 * longest * LETTER * fontScale > width - BESIDE ? 3 : 4;
}

/** One thing that a vehicle can be told to do. */
export function CommandTile({
  label,
  icon,
  color,
  card = false,
  columns,
  running,
  disabled,
  missing = false,
  onPress,
}: CommandTileProps) {
  const t = useT();
  const { colors } = useTones();
  const isNarrow = useWindowDimensions().width < 360;
  const ink = missing ? TONES.gray : color;
  return (
    <View style={{ width: `${100 / columns}%` }}>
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
          card && isNarrow && styles.narrow,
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
  narrow: { paddingHorizontal: 2 },
  missing: { opacity: 0.4 },
  waiting: { opacity: 0.6 },
  circle: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  // Some scripts have marks above and below their letters, which a phone cuts off outside of the line.
  label: { lineHeight: 16, textAlign: 'center' },
  cardLabel: { fontSize: TEXT_SIZES.caption, lineHeight: 17 },
});
