import type { ReactNode } from 'react';
import { StyleSheet, View, type TextStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { TEXT_SIZES } from '@/core/theme/text_sizes';

import { InnerText, Text } from '../look/text';
import { useTones } from '../look/tones';

export interface FieldProps {
  /** English, translated here. */
  label?: string;
  /** English, translated here. */
  hint?: string;
  /** Why the value cannot be taken, shown as given in place of the hint. */
  error?: string;
  /** Marks the label. */
  required?: boolean;
}

/** The label above an entry and the hint or error below it, alike for every kind of field. */
export function FieldFrame({ label, hint, error, required, children }: FieldProps & { children: ReactNode }) {
  const t = useT();
  const { tint } = useTones();
  return (
    <View style={styles.field}>
      {label ? (
        <Text variant="note" weight="bold" tone="quiet" style={styles.label}>
          {t(label)}
          {required && <InnerText color={tint}> *</InnerText>}
        </Text>
      ) : null}
      {children}
      {error ? (
        <Text accessibilityLiveRegion="polite" variant="note" tone="error" style={styles.note}>
          {error}
        </Text>
      ) : hint ? (
        <Text variant="note" tone="quiet" style={styles.note}>
          {t(hint)}
        </Text>
      ) : null}
    </View>
  );
}

/** The bordered box of an entry. */
export function useFieldBox({
  focused = false,
  error,
  disabled,
}: {
  focused?: boolean;
  error?: string;
  disabled?: boolean;
}) {
  const tones = useTones();
  const { inputBorder, inputBorderFocused, inputBackground } = tones.colors;
  return [
    styles.box,
    {
      borderColor: error ? tones.error : focused ? inputBorderFocused : inputBorder,
      backgroundColor: inputBackground,
    },
    disabled && styles.disabled,
  ];
}

/** Where the letters are typed. It has no outline of its own, as it stands in a box or a bar. */
export const ENTRY: TextStyle = {
  flex: 1,
  minWidth: 0,
  minHeight: 44,
  fontSize: TEXT_SIZES.body,
  paddingVertical: 0,
  outlineStyle: 'solid',
  outlineWidth: 0,
};

const styles = StyleSheet.create({
  field: { gap: 5 },
  label: { textTransform: 'uppercase' },
  note: { lineHeight: 16 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 47,
    borderWidth: 1.5,
    borderRadius: 10,
    paddingHorizontal: 12,
  },
  // What cannot be changed is still to be read.
  disabled: { opacity: 0.7 },
});
