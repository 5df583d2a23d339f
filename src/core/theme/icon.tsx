import { Text, type StyleProp, type TextStyle } from 'react-native';

import { glyphMap } from './glyph_map';

const codePoints: Readonly<Record<string, number | undefined>> = glyphMap;

interface IconProps {
  name?: string | null;
  /** Code point in the icon font; wins over `name`. It may come as the server sent it. */
  glyph?: number | string | null;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

/** One pictogram of the icon font, or nothing when there is none. What it means is said by the control around it. */
export function Icon({ name, glyph, size = 20, color, style }: IconProps) {
  const character = glyphCharacter(glyph, name);
  if (!character) {
    return null;
  }
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      style={[{ fontFamily: 'icomoon', fontWeight: 'normal', fontStyle: 'normal', fontSize: size, color }, style]}
    >
      {character}
    </Text>
  );
}

function glyphCharacter(glyph: IconProps['glyph'], name: IconProps['name']) {
  const codePoint = Number(glyph ?? 0) || (name ? (codePoints[name] ?? codePoints[name.replace('icon-', '')]) : 0);
  // Glyph numbers also come from the server's menu; making a character of a wrong one would throw while drawing.
  return Number.isInteger(codePoint) && codePoint && codePoint > 0 && codePoint <= 0x10ffff
    ? String.fromCodePoint(codePoint)
    : undefined;
}
