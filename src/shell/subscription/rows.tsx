/*
 * Draws the two kinds of line the subscription page is built from: a plain label with its value,
 * and a pressable one with icon, title and subtitle. Both get the theme's colours from their
 * caller and hold no state.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import type { ThemeColors } from '@/core/theme/theme';
import { Chevron, Text, useTones } from '@/kit';

interface RowProps {
  label: string;
  value: string;
  colors: ThemeColors;
}

/** One line of what is known about the account. */
export function Row({ label, value, colors }: RowProps) {
  // `accessible` joins the two texts into one element, so a screen reader speaks the label
  // together with its value.
  return (
    <View accessible style={[styles.row, { borderBottomColor: colors.divider }]}>
      <Text tone="quiet" style={styles.label}>
        {label}
      </Text>
      <Text numberOfLines={1} weight="semibold" style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

interface ActionRowProps {
  label: string;
  sub: string;
  icon: GlyphName;
  onPress: () => void;
  colors: ThemeColors;
  /**
   * Leaves out the line below, which would otherwise run along the edge of the panel.
   */
  last?: boolean;
}

/**
 * The style is a function so that the background can follow the press. The circle's colour is the
 * primary one with `22` appended as its alpha, about 13 % (34 of 255), which works only while
 * `colors.primary` is written as six hex digits.
 */
export function ActionRow({ label, sub, icon, onPress, colors, last = false }: ActionRowProps) {
  const { tint } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.action,
        !last && { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.divider },
        pressed && { backgroundColor: colors.surfaceSecondary },
      ]}
    >
      <View style={[styles.circle, { backgroundColor: `${colors.primary}22` }]}>
        <Icon name={icon} size={18} color={tint} />
      </View>
      <View style={styles.texts}>
        <Text variant="large" weight="semibold">
          {label}
        </Text>
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {sub}
        </Text>
      </View>
      <Chevron />
    </Pressable>
  );
}

/**
 * A long value is cut to one line at 60 % of the width, while the label may shrink and wrap. In an
 * action row `minWidth: 0` lets the texts become narrower than their content, so the chevron keeps
 * its place.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  label: { flexShrink: 1 },
  value: { maxWidth: '60%' },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 64,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  circle: { width: 38, height: 38, borderRadius: 19, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
