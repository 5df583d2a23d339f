/*
 * Draws the building blocks of a detail screen: a titled card, a line with a label and its value,
 * and an icon beside a figure. Titles and labels come in as text keys and are translated here,
 * while values are shown as given, so the caller formats them. Colours are read from the current
 * tones at each render, and nothing is kept between renders.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';

interface SectionProps {
  icon: GlyphName;
  /** An English text. */
  title: TextKey;
  /**
   * Colours both the icon and the title. Without it the icon still has a tint, but the title takes
   * the plain text colour.
   */
  accent?: string;
  children?: ReactNode;
}

export function Section({ icon, title, accent, children }: SectionProps) {
  const { colors } = useTones();
  return (
    <View style={[styles.section, { backgroundColor: colors.surface }]}>
      <SectionTitle icon={icon} title={title} accent={accent} />
      {children}
    </View>
  );
}

function SectionTitle({ icon, title, accent }: Omit<SectionProps, 'children'>) {
  const t = useT();
  const { colors, tint } = useTones(accent);
  return (
    <View style={styles.title}>
      <Icon name={icon} size={15} color={tint} />
      <Text accessibilityRole="header" weight="bold" color={accent ? tint : colors.text}>
        {t(title)}
      </Text>
    </View>
  );
}

interface RowProps {
  label: TextKey;
  /**
   * Shown untranslated. A number 0 is drawn as "0", while an empty string leaves the right side
   * blank, so callers pass a placeholder such as '---'.
   */
  value: string | number;
  accent?: string;
  /** For figures that are compared digit by digit. */
  isFixedWidth?: boolean;
}

/**
 * The label doesn't shrink but ends at 45% of the width; the value takes what is left, aligned
 * right and cut after two lines. It is selectable, so that an address or coordinates can be
 * copied.
 */
export function Row({ label, value, accent, isFixedWidth }: RowProps) {
  const t = useT();
  const { colors, ink } = useTones();
  return (
    <View style={styles.row}>
      <Text variant="small" tone="quiet" style={styles.label}>
        {t(label)}
      </Text>
      <Text
        selectable
        numberOfLines={2}
        variant="small"
        weight="semibold"
        color={accent ? ink(accent) : colors.text}
        style={[styles.value, isFixedWidth && styles.fixedWidth]}
      >
        {value}
      </Text>
    </View>
  );
}

/** A figure that stands out. */
export function KPI({ icon, label, value }: { icon: GlyphName; label: TextKey; value: string }) {
  const t = useT();
  // Both texts stay on one line and their column may shrink, so a long label is cut instead of
  // pushing the figure out of its place.
  const { quiet } = useTones();
  return (
    <View style={styles.figure}>
      <Icon name={icon} size={18} color={quiet} />
      <View style={styles.figureTexts}>
        <Text numberOfLines={1} variant="note" tone="quiet">
          {t(label)}
        </Text>
        <Text numberOfLines={1} weight="bold" style={styles.figureValue}>
          {value}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 2, padding: 12, borderRadius: 12 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    minHeight: 28,
    paddingVertical: 5,
  },
  label: { flexShrink: 0, maxWidth: '45%' },
  value: { flex: 1, textAlign: 'right' },
  fixedWidth: { fontFamily: 'monospace', fontWeight: 'normal' },
  figure: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  figureTexts: { flexShrink: 1 },
  figureValue: { fontVariant: ['tabular-nums'] },
});
