/*
 * Draws one line of a sheet page: an icon, an optional label and a value. A text or number gets
 * the row's own selectable text, while a component is placed in the remaining width. The accent
 * passes through `ink` once, and the result serves both the icon and the text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { InnerText, Text, TEXT_SIZES, useTones } from '@/kit';

interface InfoRowProps {
  icon: GlyphName;
  /** An English text. Without one the value takes the whole line. */
  label?: TextKey;
  /** A text or number, or a component that is placed there unchanged. */
  value: ReactNode;
  /** Stands after the value, and is quieter. */
  extra?: string;
  /**
   * Colours the icon and a value that is text or a number. A component passed as `value` doesn't
   * receive it, and `extra` keeps the quiet tone.
   */
  accent?: string;
  isFixedWidth?: boolean;
}

export function InfoRow({ icon, label, value, extra, accent, isFixedWidth }: InfoRowProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  // Stays undefined without an accent, so each `??` below picks its own fallback: quiet for the
  // icon, the normal text colour for the value.
  const color = accent && ink(accent);
  return (
    <View style={styles.row}>
      <Icon name={icon} size={13} color={color ?? quiet} style={styles.icon} />
      {label ? (
        <Text numberOfLines={2} variant="caption" tone="quiet" style={styles.label}>
          {t(label)}
        </Text>
      ) : null}
      {typeof value === 'string' || typeof value === 'number' ? (
        <Text
          selectable
          numberOfLines={1}
          variant="small"
          weight="semibold"
          color={color ?? colors.text}
          style={[styles.value, isFixedWidth && styles.fixedWidth]}
        >
          {value}
          {extra ? <InnerText color={quiet}> {extra}</InnerText> : null}
        </Text>
      ) : (
        <View style={styles.place}>{value}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 28 },
  icon: { width: 18, textAlign: 'center' },
  label: { width: 108 },
  value: { flex: 1 },
  fixedWidth: { fontFamily: 'monospace', fontSize: TEXT_SIZES.caption, fontWeight: 'normal' },
  place: { flex: 1 },
});
