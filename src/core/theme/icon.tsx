import { Text, type StyleProp, type TextStyle } from 'react-native';

import { glyphMap } from './glyph_map';

export type GlyphName = keyof typeof glyphMap;
/** The code names its glyphs; a number is the code point that a server or a stored record gave. */
export type Glyph = GlyphName | number;

const codePoints: Readonly<Record<string, number | undefined>> = glyphMap;

interface IconProps {
  name?: GlyphName | `icon-${GlyphName}` | null;
  /** Wins over `name`. A code point may come as the server sent it. */
  glyph?: Glyph | `${number}` | null;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

/** One pictogram of the icon font, or nothing when there is none. What it means is said by the control around it. */
export function Icon({ name, glyph, size = 20, color, style }: IconProps) {
  const codePoint = codePointOf(glyph) || codePointOf(name);
  if (!codePoint) {
    return null;
  }
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      style={[{ fontFamily: 'icomoon', fontWeight: 'normal', fontStyle: 'normal', fontSize: size, color }, style]}
    >
      {String.fromCodePoint(codePoint)}
    </Text>
  );
}

/** Of a name or a number, also of one that came from outside; 0 for what would throw when it is made a character. */
export function codePointOf(glyph: string | number | null | undefined): number {
  const named = typeof glyph === 'string' ? (codePoints[glyph] ?? codePoints[glyph.replace('icon-', '')]) : undefined;
  const codePoint = Number(named ?? glyph);
  return Number.isInteger(codePoint) && codePoint > 0 && codePoint <= 0x10ffff ? codePoint : 0;
}
