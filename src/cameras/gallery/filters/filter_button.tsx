/*
 * Draws an icon button that changes its colour and gains a dot while its filter is active.
 */
import { StyleSheet, View } from 'react-native';

import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { IconButton, useTones } from '@/kit';

import { CAMERA_COLORS } from '../../kit';
import { FILTERING } from '../look';

interface FilterButtonProps {
  glyph: GlyphName;
  label: TextKey;
  active: boolean;
  onPress: () => void;
}

export function FilterButton({ active, ...button }: FilterButtonProps) {
  const { ink } = useTones();
  return (
    <View>
      <IconButton {...button} color={ink(active ? FILTERING : CAMERA_COLORS.accent)} />
      {active && <View style={styles.dot} />}
    </View>
  );
}

/**
 * The dot lies over the corner of the button, so it takes no presses itself; otherwise a tap on it
 * would not reach the button.
 */
const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    top: 6,
    right: 5,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: FILTERING,
    pointerEvents: 'none',
  },
});
