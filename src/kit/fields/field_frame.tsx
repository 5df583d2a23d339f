import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';

import { useTones } from '../look/tones';

export interface FieldProps {
  /** English, translated here. */
  label?: string;
  /** English, translated here. */
  hint?: string;
  /** Why the value cannot be taken, shown as given in place of the hint. */
  error?: string;
}

/** The label above an entry and the hint or error below it, alike for every kind of field. */
export function FieldFrame({ label, hint, error, children }: FieldProps & { children: ReactNode }) {
  const t = useT();
  const tones = useTones();
  return (
    <View style={styles.field}>
      {label ? <Text style={[styles.label, { color: tones.quiet }]}>{t(label)}</Text> : null}
      {children}
      {error ? (
        <Text accessibilityLiveRegion="polite" style={[styles.note, { color: tones.error }]}>
          {error}
        </Text>
      ) : hint ? (
        <Text style={[styles.note, { color: tones.quiet }]}>{t(hint)}</Text>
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

const styles = StyleSheet.create({
  field: { gap: 5 },
  label: { fontSize: 11, fontWeight: 'bold', textTransform: 'uppercase' },
  note: { fontSize: 11, lineHeight: 15 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 47,
    borderWidth: 1.5,
    borderRadius: 10,
    paddingHorizontal: 12,
  },
  disabled: { opacity: 0.5 },
});
