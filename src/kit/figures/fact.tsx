import { StyleSheet } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { laidOver, readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { useInks } from './inks';

interface FactProps {
  glyph?: Glyph;
  text?: string | number;
  /** What the glyph stands for, told to a screen reader before the text. */
  label?: TextKey;
  /** Quiet when left out. */
  color?: string;
  /** Where the glyph alone has a colour. */
  glyphColor?: string;
  small?: boolean;
  bold?: boolean;
  /** Makes it a badge, on a tint of this colour. */
  tint?: string;
  /** The colour that it stands on, where that is not the theme's. */
  surface?: string;
}

const TINT = 0.125;

/** A glyph and a few words on one line. It is one text, glyph included, since lists draw hundreds of these. */
export function Fact({ glyph, text, label, color, glyphColor, small, bold, tint, surface }: FactProps) {
  const t = useT();
  const { colors } = useTones();
  const { quiet, ink } = useInks(surface);
  const ground = tint && laidOver(tint, surface ?? colors.surface, TINT);
  const own = color ? ink(color) : quiet;
  const shown = ground ? readable(own, ground) : own;
  return (
    <Text
      numberOfLines={1}
      role={label ? 'img' : undefined}
      accessibilityLabel={label && `${t(label)} ${text ?? ''}`.trim()}
      variant={small ? 'note' : 'caption'}
      weight={bold ? 'bold' : small ? 'medium' : undefined}
      color={shown}
      style={ground ? [styles.badge, { backgroundColor: ground }] : styles.fact}
    >
      {glyph ? (
        <Icon glyph={glyph} size={small && !tint ? 11 : 12} color={glyphColor ? ink(glyphColor) : shown} />
      ) : null}
      {glyph && text !== undefined ? ` ${text}` : text}
    </Text>
  );
}

const styles = StyleSheet.create({
  fact: { maxWidth: '100%' },
  badge: {
    maxWidth: '100%',
    lineHeight: 26,
    paddingHorizontal: 6,
    borderRadius: 7,
    overflow: 'hidden',
    textAlign: 'center',
  },
});
