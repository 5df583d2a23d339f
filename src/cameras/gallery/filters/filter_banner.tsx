/*
 * Draws the strip that names an active filter and carries the button to end it. It has no
 * condition of its own: the caller leaves it out when nothing is filtered.
 */
import { StyleSheet, View } from 'react-native';

import type { TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { IconButton, Text, UI_GLYPHS, useTones } from '@/kit';

import { FILTERING } from '../look';

interface FilterBannerProps {
  glyph: GlyphName;
  /** Shown as given. */
  text: string;
  /** What the button that ends the filter is called. */
  clear: TextKey;
  onClear: () => void;
}

/** Says above the files what they are narrowed to. */
export function FilterBanner({ glyph, text, clear, onClear }: FilterBannerProps) {
  // The glyph, the text and the button share this one ink, fitted to the current tones.
  const color = useTones().ink(FILTERING);
  return (
    <View style={styles.banner}>
      <Icon name={glyph} size={14} color={color} />
      <Text numberOfLines={2} variant="small" weight="semibold" color={color} style={styles.text}>
        {text}
      </Text>
      <IconButton glyph={UI_GLYPHS.close} size={12} color={color} label={clear} onPress={onClear} />
    </View>
  );
}

/**
 * The two digits put after the colour are its opacity: hexadecimal 14 is 20 of 255, about 8
 * percent. This needs FILTERING to be a colour of six digits.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 16,
    paddingRight: 4,
    backgroundColor: `${FILTERING}14`,
  },
  text: { flex: 1 },
});
