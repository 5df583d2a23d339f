import { useRef, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { InnerText, Text, type TextProps } from '../look/text';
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
  const Label = isSmall ? WholeLine : Text;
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
      <WholeLine
        maxFontSizeMultiplier={largest}
        variant={SIZES[size].above}
        weight="heavy"
        color={shown}
        style={styles.value}
      >
        {value}
        {unit ? <InnerText variant="tiny" weight="semibold" color={quiet}>{` ${unit}`}</InnerText> : null}
      </WholeLine>
      <Label
        numberOfLines={isSmall ? 1 : 2}
        maxFontSizeMultiplier={largest}
        variant={SIZES[size].below}
        color={quiet}
        style={[styles.label, !props.asWritten && styles.capitals]}
      >
        {title}
      </Label>
      {note ? (
        <Text variant="caption" weight="bold" color={noteColor ? ink(noteColor) : shown} style={styles.note}>
          {note}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * A value that is cut off reads as another one. A phone shrinks what is too long for its place; a browser draws it at its
 * full width, and here is by how much it must shrink.
 */
function WholeLine({ style, ...text }: TextProps) {
  const widths = useRef({ place: 0, line: 0 });
  const [scale, setScale] = useState(1);
  const measure = (width: { place?: number; line?: number }) => {
    const { place, line } = Object.assign(widths.current, width);
    setScale(place && line > place ? place / line : 1);
  };
  return (
    <View onLayout={({ nativeEvent }) => measure({ place: nativeEvent.layout.width })} style={styles.place}>
      <Text
        {...text}
        numberOfLines={1}
        adjustsFontSizeToFit
        onLayout={({ nativeEvent }) => measure({ line: nativeEvent.layout.width })}
        style={[styles.line, style, scale < 1 && { transform: [{ scale }] }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  figure: { alignItems: 'center', paddingVertical: 7, paddingHorizontal: 3 },
  even: { flex: 1, minWidth: 0, gap: 1 },
  fitted: { flexGrow: 1, flexShrink: 1 },
  tile: { borderRadius: 10 },
  glyph: { height: 22, lineHeight: 22 },
  place: { alignSelf: 'stretch', flexDirection: 'row', justifyContent: 'center' },
  // As wide as it needs in a browser, which would cut it at the width of its place.
  line: { flexShrink: 0, maxWidth: '1000%' },
  value: { fontVariant: ['tabular-nums'] },
  // Room for the accents of capitals, which a browser would cut off.
  label: { textAlign: 'center', paddingTop: 2, marginTop: -2 },
  capitals: { textTransform: 'uppercase' },
  note: { textAlign: 'center' },
});
