import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { InnerText, Text } from '../look/text';
import { useInks } from './inks';

const SIZES = {
  small: { above: 'body', below: 'micro' },
  medium: { above: 'title', below: 'micro' },
  large: { above: 'figure', below: 'tiny' },
} as const;

type FigureProps = Called & {
  value: string | number;
  unit?: string;
  color?: string;
  glyph?: Glyph;
  /** Where the glyph alone has a colour. */
  glyphColor?: string;
  /** Below the label: what the value means. */
  note?: string;
  noteColor?: string;
  /** A small one takes the width that its value needs; the others share their row evenly. */
  size?: keyof typeof SIZES;
  /** The label as it is written, not in capitals. */
  asWritten?: boolean;
  /** Makes it a tile of this colour, and keeps its texts readable there. */
  surface?: string;
  style?: StyleProp<ViewStyle>;
};

/** A value above its label, one of several in a row. */
export function Figure(props: FigureProps) {
  const { value, unit, color, glyph, glyphColor, note, noteColor, size = 'medium', surface, style } = props;
  const title = titleOf(useT(), props);
  const { plain, quiet, ink } = useInks(surface);
  const shown = color ? ink(color) : plain;
  const isSmall = size === 'small';
  const largest = isSmall ? 1.1 : 1.3;
  // A phone shrinks what is too long for its place; a browser would cut it off.
  const length = size === 'medium' ? String(value).length : 0;
  const isLong = length > 8;
  return (
    <View
      accessible
      role="group"
      accessibilityLabel={[`${title}:`, value, unit, note].filter((part) => part !== undefined).join(' ')}
      style={[
        styles.figure,
        isSmall ? styles.fitted : styles.even,
        surface ? [styles.tile, { backgroundColor: surface }] : undefined,
        style,
      ]}
    >
      {glyph ? (
        <Icon glyph={glyph} size={18} color={glyphColor ? ink(glyphColor) : shown} style={styles.glyph} />
      ) : null}
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={largest}
        variant={length > 10 ? 'note' : isLong ? 'body' : SIZES[size].above}
        weight="heavy"
        color={shown}
        style={[styles.value, isLong && styles.long, length > 10 && styles.longer]}
      >
        {value}
        {unit ? <InnerText variant="tiny" weight="semibold" color={quiet}>{` ${unit}`}</InnerText> : null}
      </Text>
      <Text
        numberOfLines={isSmall ? 1 : 2}
        maxFontSizeMultiplier={largest}
        variant={SIZES[size].below}
        color={quiet}
        style={[styles.label, !props.asWritten && styles.capitals]}
      >
        {title}
      </Text>
      {note ? (
        <Text variant="caption" weight="bold" color={noteColor ? ink(noteColor) : shown} style={styles.note}>
          {note}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  figure: { alignItems: 'center', paddingVertical: 7, paddingHorizontal: 3 },
  even: { flex: 1, minWidth: 0, gap: 1 },
  fitted: { flexGrow: 1, flexShrink: 1 },
  tile: { borderRadius: 10 },
  glyph: { height: 22, lineHeight: 22 },
  value: { fontVariant: ['tabular-nums'] },
  // As high as its neighbours.
  long: { paddingVertical: 1.5 },
  longer: { paddingVertical: 3.5 },
  label: { textAlign: 'center' },
  // Room for the accents of capitals, which a browser would cut off.
  capitals: { textTransform: 'uppercase', paddingTop: 2, marginTop: -2 },
  note: { textAlign: 'center' },
});
