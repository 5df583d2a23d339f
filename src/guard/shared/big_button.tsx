/*
 * Draws a large button, filled or outlined, whose colours all come from one base colour through
 * `useTones`. While loading, a spinner takes the place of glyph and label. The label is still
 * given as the accessibility label, so a screen reader can name the button then too.
 */
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';

import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import { PV_ACCENT } from '../kit';

interface BigButtonProps {
  label: string;
  onPress: () => void;
  color?: string;
  glyph?: Glyph;
  disabled?: boolean;
  /** A spinner in place of the label, and presses do nothing. */
  loading?: boolean;
  /** Only its border is coloured. */
  outline?: boolean;
  /** Shares the width of its row. */
  shares?: boolean;
}

/** Found with gloves on, in the dark and in a hurry. */
export function BigButton(props: BigButtonProps) {
  const { label, onPress, color = PV_ACCENT, glyph, disabled, loading, outline, shares } = props;
  const tones = useTones(color);
  // For the label, the glyph and the spinner alike: white on the filled button, the tint where
  // there is only a border.
  const ink = outline ? tones.tint : TONES.white;
  // Loading also disables the press, so a second tap cannot start the action again while the first
  // one runs. Both cases fade the button to half opacity.
  const idle = disabled || loading;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={loading}
      disabled={idle}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        outline ? { borderWidth: 2, borderColor: tones.tint } : { backgroundColor: tones.fill },
        shares && styles.shares,
        pressed && styles.pressed,
        idle && styles.idle,
      ]}
    >
      {loading ? (
        <ActivityIndicator aria-hidden color={ink} />
      ) : (
        <>
          {glyph && <Icon glyph={glyph} size={22} color={ink} />}
          <Text numberOfLines={2} variant="title" weight="heavy" color={ink} style={styles.label}>
            {label}
          </Text>
        </>
      )}
    </Pressable>
  );
}

/**
 * The height is a minimum, so a label that wraps to its second line can make the button grow.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    minHeight: 58,
    borderRadius: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  shares: { flex: 1 },
  pressed: { opacity: 0.8 },
  idle: { opacity: 0.5 },
  label: { flexShrink: 1, textAlign: 'center' },
});
