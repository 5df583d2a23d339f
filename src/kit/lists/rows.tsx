import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface ChevronProps {
  dir?: 'left' | 'right' | 'up' | 'down';
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
}

const TURNS = { left: undefined, right: undefined, up: '-90deg', down: '90deg' };

export function Chevron({ dir = 'right', size = 15, color, style }: ChevronProps) {
  const { colors } = useTones();
  const rotate = TURNS[dir];
  return (
    <Icon
      glyph={dir === 'left' ? 'arrow-left1' : 'arrow-right1'}
      size={size}
      color={color ?? colors.textTertiary}
      style={[rotate ? { transform: [{ rotate }] } : undefined, style]}
    />
  );
}

type InfoRowProps = Called & {
  value?: ReactNode;
  color?: string;
  /** For a text that can be read nowhere else: it is not cut after its second line. */
  whole?: boolean;
  /** For a text that is copied, such as a number to dial. */
  selectable?: boolean;
};

/** A label and what belongs to it. A text or number is shown as such; a component is placed there unchanged. */
export function InfoRow({ value, color, whole, selectable, ...called }: InfoRowProps) {
  const t = useT();
  const { colors, ink } = useTones();
  return (
    <View style={[styles.info, { borderTopColor: colors.divider }]}>
      <Text numberOfLines={2} variant="caption" tone="quiet" style={styles.infoLabel}>
        {titleOf(t, called)}
      </Text>
      {typeof value === 'string' || typeof value === 'number' ? (
        <Text
          numberOfLines={whole ? undefined : 2}
          selectable={selectable}
          variant="caption"
          weight="semibold"
          color={color ? ink(color) : colors.text}
          style={styles.infoValue}
        >
          {value === '' ? '—' : value}
        </Text>
      ) : (
        <View style={styles.infoBox}>{value}</View>
      )}
    </View>
  );
}

interface ListRowProps {
  title: string;
  subtitle?: string;
  /** A short text at the right. */
  detail?: string | number;
  glyph?: Glyph;
  glyphColor?: string;
  /** In place of the glyph. */
  left?: ReactNode;
  /** Between the texts and the chevron: a Pill, a Badge. A button here needs a row without `onPress`. */
  right?: ReactNode;
  onPress?: () => void;
  onLongPress?: () => void;
  selected?: boolean;
  /** False for a press that does something here: no chevron then. */
  leads?: boolean;
  /** What a press does is hard to undo: the title is red. */
  danger?: boolean;
  disabled?: boolean;
}

/** One entry of a list. It is flat and has few views: lists hold thousands. */
export function ListRow({
  title,
  subtitle,
  detail,
  glyph,
  glyphColor,
  left,
  right,
  onPress,
  onLongPress,
  selected,
  leads = selected === undefined,
  danger,
  disabled,
}: ListRowProps) {
  const { colors, tint, error } = useTones();
  const content = (
    <>
      {left ??
        (glyph ? (
          <Icon
            glyph={glyph}
            size={20}
            color={disabled ? colors.textTertiary : (glyphColor ?? tint)}
            style={styles.glyph}
          />
        ) : null)}
      <View style={styles.texts}>
        <Text
          numberOfLines={2}
          weight="semibold"
          color={disabled ? colors.textTertiary : danger ? error : selected ? tint : colors.text}
        >
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={2} variant="caption" tone="quiet" style={styles.subtitle}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {detail === undefined ? null : (
        <Text variant="caption" weight="semibold" tone="quiet">
          {detail}
        </Text>
      )}
      {right ? <View>{right}</View> : null}
      {onPress && leads ? <Chevron size={13} /> : null}
    </>
  );
  const look = [styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }];
  if (!onPress && !onLongPress) return <View style={look}>{content}</View>;
  return (
    <Pressable
      accessibilityRole={selected === undefined ? 'button' : 'checkbox'}
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      onLongPress={onLongPress}
      style={({ pressed }) => [look, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      {content}
    </Pressable>
  );
}

/** The heading of a group of rows or cards, with an action at its right. */
export function SectionTitle({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <View style={styles.section}>
      <Text accessibilityRole="header" variant="caption" weight="bold" tone="quiet" style={styles.sectionTitle}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  info: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 36,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  infoLabel: { flexShrink: 1 },
  infoBox: { flexShrink: 1 },
  infoValue: { flexShrink: 1, maxWidth: '65%', textAlign: 'right' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  glyph: { width: 24, textAlign: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  subtitle: { lineHeight: 17 },
  section: { flexDirection: 'row', alignItems: 'center', minHeight: 32, marginTop: 4 },
  sectionTitle: { flex: 1, textTransform: 'uppercase', letterSpacing: 0.4 },
});
