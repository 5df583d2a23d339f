import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { useBottomInset } from '../frame/insets';
import { useTones } from '../look/tones';

const SIZE = 56;
const MARGIN = 16;

/** What a list leaves free below its last row. */
export const ADD_BUTTON_ROOM = SIZE + MARGIN;

/** Floats over the lower right corner of a Screen with `scroll={false}`. */
export function AddButton({
  label = 'Add',
  glyph = 'plus',
  busy,
  onPress,
}: {
  label?: TextKey;
  glyph?: Glyph;
  /** A spinner replaces the glyph, and presses do nothing. */
  busy?: boolean;
  onPress: () => void;
}) {
  const t = useT();
  const { fill } = useTones();
  const bottom = MARGIN + useBottomInset();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.button, { bottom, backgroundColor: fill }, pressed && styles.pressed]}
    >
      {busy ? (
        <ActivityIndicator aria-hidden color={TONES.white} />
      ) : (
        <Icon glyph={glyph} size={26} color={TONES.white} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: MARGIN,
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 3px 8px #00000050',
  },
  pressed: { opacity: 0.8 },
});
