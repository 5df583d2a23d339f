/*
 * Draws three small displays from their props alone: a band of figures side by side, a coloured
 * pill and a bar for a percentage. None of them keeps state. Surfaces and dividers come from the
 * theme, while a pill takes its caller's colour and passes it through `readable` before text
 * stands on it or is written in it.
 */
import { StyleSheet, View } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { laidOver, readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { rateColor } from '../values/format';
import { Figure } from './figure';

type BandItem = Called & { value: string | number; color?: string };

/** A few figures side by side, below a header. */
export function StatBand({ items }: { items: readonly BandItem[] }) {
  const { colors } = useTones();
  // Each figure but the first draws the divider on its own left, so three figures have two lines
  // between them and none at the outer edges.
  return (
    <View style={[styles.band, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {items.map((item, position) => (
        <Figure
          key={position}
          {...item}
          style={[styles.cell, position > 0 && { borderLeftWidth: 1, borderLeftColor: colors.divider }]}
        />
      ))}
    </View>
  );
}

interface PillProps {
  title: string;
  /** A hash sign and six digits. */
  color: string;
  glyph?: Glyph;
  /**
   * White text on the full colour, instead of coloured text on a faint tint of it.
   */
  filled?: boolean;
  /** For rows of a fixed height: lower, without a border, and placed by its parent. */
  small?: boolean;
}

export function Pill({ title: label, color, glyph, filled = false, small = false }: PillProps) {
  const tones = useTones();
  // Fitted against white because the text of a filled pill is white; its border takes the same
  // colour and so doesn't show.
  const ground = readable(color, TONES.white);
  // The 0.12 must match the `1f` added to the colour below, since hex 1f is 31 and 31 / 255 is
  // about 0.12. The ink is thus fitted to the tint as it looks on the theme's surface. Change both
  // together.
  const ink = filled ? TONES.white : readable(color, laidOver(color, tones.colors.surface, 0.12));
  return (
    <View
      style={[
        styles.pill,
        small ? styles.small : styles.usual,
        { borderWidth: small ? 0 : 1 },
        filled
          ? { backgroundColor: ground, borderColor: ground }
          : { backgroundColor: `${color}1f`, borderColor: `${color}55` },
      ]}
    >
      {glyph ? <Icon glyph={glyph} size={10} color={ink} /> : null}
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={small ? 1.3 : undefined}
        variant="tiny"
        weight="bold"
        color={ink}
        style={styles.pillLabel}
      >
        {label}
      </Text>
    </View>
  );
}

/** The label, or the name, is what a screen reader calls it. */
type RateBarProps = Called & {
  /** Percent. */
  rate: number;
  /**
   * When left out it follows the rate, after that has been brought into range.
   */
  color?: string;
  height?: number;
};

export function RateBar({ rate, color, height = 8, ...called }: RateBarProps) {
  const t = useT();
  const { colors } = useTones();
  // NaN becomes 0 first, as it would pass through both limits and end up in the width. So 130
  // fills the bar, and -5 or NaN leaves it empty.
  const shown = Math.min(100, Math.max(0, rate || 0));
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={titleOf(t, called)}
      aria-valuenow={Math.round(shown)}
      aria-valuemin={0}
      aria-valuemax={100}
      style={[styles.track, { height, borderRadius: height / 2, backgroundColor: colors.divider }]}
    >
      <View
        style={{
          height,
          width: `${shown}%`,
          borderRadius: height / 2,
          backgroundColor: color ?? rateColor(shown),
        }}
      />
    </View>
  );
}

/**
 * A pill's label may shrink, so a long title is cut to its one line within the pill.
 */
const styles = StyleSheet.create({
  // The outer figures keep clear of the screen's edges.
  band: { flexDirection: 'row', paddingHorizontal: 5, borderBottomWidth: StyleSheet.hairlineWidth },
  cell: { paddingVertical: 10 },
  pill: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  usual: { alignSelf: 'flex-start', maxWidth: '100%', borderRadius: 999, paddingHorizontal: 8, paddingVertical: 2 },
  small: { borderRadius: 5, paddingHorizontal: 5 },
  // As high in every script, with room for the marks above capitals and vowels.
  pillLabel: { flexShrink: 1, lineHeight: 15 },
  track: { alignSelf: 'stretch', overflow: 'hidden' },
});
