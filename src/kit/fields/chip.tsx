import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { TONES } from '@/core/theme/tones';

import { laidOver, readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface ChipProps {
  title: string;
  count?: number | string;
  /** A hash sign and six digits. */
  color?: string;
  /**
   * "plain" is filled when chosen. "soft" has a dot and is tinted when chosen. "strong" is all in its colour and can lie
   * on a map. "tile" is one of several that can be on together, and shares its line of a wrapping row evenly.
   */
  variant?: keyof typeof PAINTS;
  chosen: boolean;
  onPress: () => void;
  /** It only tells what was chosen. */
  disabled?: boolean;
  /** For one that is no choice among several: it goes on and off by itself, or a press takes it away. */
  role?: 'switch' | 'button';
  /** What it is called, where its title alone does not tell what a press does; shown nowhere. */
  name?: string;
  /** Before the title: a glyph. */
  sign?: ReactNode;
  /** At its end. */
  children?: ReactNode;
}

interface Paint {
  ground?: string;
  border: string;
  text: string;
  dot?: string;
  /** Of the count, where it differs. */
  count?: string;
}

type Painter = (color: string | undefined, chosen: boolean, tones: ReturnType<typeof useTones>) => Paint;

const PAINTS = {
  plain(color, chosen, { colors, fill }) {
    const ground = color ? readable(color, TONES.white) : fill;
    return chosen
      ? { ground, border: ground, text: TONES.white }
      : { ground: colors.surface, border: colors.border, text: colors.text };
  },
  soft(color, chosen, { colors, tint }) {
    if (!chosen) return { border: color ?? colors.border, text: colors.text, dot: color };
    const own = color ?? tint;
    const ground = laidOver(own, colors.surface, 0.125);
    return { ground, border: own, text: readable(own, ground), dot: color };
  },
  strong(color, chosen, { colors, ink }) {
    if (chosen) {
      const [ground, text] = color ? [readable(color, TONES.white), TONES.white] : [colors.text, colors.surface];
      return { ground, border: ground, text, dot: text };
    }
    const text = color ? ink(color) : colors.text;
    return { ground: `${colors.surface}e6`, border: text, text, dot: text };
  },
  tile(color, chosen, { colors, quiet, fill }) {
    const dot = color ?? fill;
    if (!chosen) return { ground: colors.surfaceSecondary, border: colors.border, text: quiet, dot, count: quiet };
    const ground = laidOver(dot, colors.surface, 0.1);
    return { ground, border: `${dot}99`, text: colors.text, dot, count: readable(dot, ground) };
  },
} satisfies Record<string, Painter>;

const WEIGHTS = { plain: 'semibold', soft: 'semibold', strong: 'bold', tile: 'regular' } as const;

/** One choice of a filter. */
export function Chip(props: ChipProps) {
  const { title, count, color, variant = 'plain', chosen, onPress, disabled, sign, children } = props;
  const paint: Paint = PAINTS[variant](color, chosen, useTones());
  const isTile = variant === 'tile';
  const { role = isTile ? 'switch' : 'radio', name } = props;
  const largest = variant === 'strong' ? 1.3 : undefined;
  return (
    <Pressable
      accessibilityRole={role}
      accessibilityLabel={name ?? (count === undefined ? undefined : `${title}${isTile ? ':' : ''} ${count}`)}
      aria-checked={role === 'button' ? undefined : chosen}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.reach, isTile && styles.share, pressed && styles.pressed]}
    >
      <View style={[styles.chip, styles[variant], { borderColor: paint.border, backgroundColor: paint.ground }]}>
        {paint.dot ? (
          <View style={[variant === 'strong' ? styles.smallDot : styles.dot, { backgroundColor: paint.dot }]} />
        ) : null}
        {sign}
        <Text
          numberOfLines={isTile ? 2 : 1}
          maxFontSizeMultiplier={largest}
          variant="caption"
          weight={WEIGHTS[variant]}
          color={paint.text}
          style={isTile ? styles.name : styles.title}
        >
          {title}
        </Text>
        {/* A text of its own: where room lacks, the title is cut, and never the number. */}
        {count === undefined ? null : (
          <Text
            maxFontSizeMultiplier={largest}
            variant="caption"
            weight={isTile ? 'bold' : WEIGHTS[variant]}
            color={paint.count ?? paint.text}
          >
            {count}
          </Text>
        )}
        {children}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  reach: { minHeight: 44, minWidth: 44, maxWidth: '100%', justifyContent: 'center' },
  share: { flexGrow: 1, flexBasis: 130, maxWidth: 260 },
  pressed: { opacity: 0.6 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1,
    borderRadius: 999,
  },
  plain: { paddingHorizontal: 14, paddingVertical: 7 },
  // What stands at its end stays in sight, in a row that is scrolled too.
  soft: { maxWidth: 260, paddingHorizontal: 10, paddingVertical: 6 },
  strong: {
    gap: 4,
    maxWidth: 200,
    minHeight: 32,
    paddingHorizontal: 7,
    borderWidth: 1.5,
    boxShadow: '0 1px 4px #00000026',
  },
  tile: { flexGrow: 1, paddingHorizontal: 10, borderRadius: 12 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  smallDot: { width: 6, height: 6, borderRadius: 3 },
  title: { flexShrink: 1 },
  name: { flex: 1, lineHeight: 17 },
});
