import { createContext, type ReactNode } from 'react';
import { StyleSheet, View, type TextStyle } from 'react-native';

import { titleOf, useT, type TextKey } from '@/core/i18n';
import { TEXT_SIZES } from '@/core/theme/text_sizes';

import { InnerText, Text } from '../look/text';
import { useTones } from '../look/tones';

export interface FieldProps {
  label?: TextKey;
  /** In place of a label. */
  name?: string;
  hint?: TextKey;
  /** In place of a hint, shown as given. */
  note?: string;
  /** Why the value cannot be taken, shown as given in place of either. */
  error?: string;
  /** Marks the label. */
  required?: boolean;
}

/** What the field around is called: a group of choices has no name of its own. */
export const FieldName = createContext<string | undefined>(undefined);

/** The label above an entry and the hint or error below it, alike for every kind of field. */
export function FieldFrame({ error, required, children, ...props }: FieldProps & { children: ReactNode }) {
  const t = useT();
  const title = titleOf(t, props);
  const note = props.note ?? t(props.hint);
  const { tint } = useTones();
  return (
    <View style={styles.field}>
      {title ? (
        <Text variant="note" weight="bold" tone="quiet" style={styles.label}>
          {title}
          {required && <InnerText color={tint}> *</InnerText>}
        </Text>
      ) : null}
      <FieldName value={title || undefined}>{children}</FieldName>
      {error ? (
        <Text accessibilityLiveRegion="polite" variant="note" tone="error" style={styles.note}>
          {error}
        </Text>
      ) : note ? (
        <Text variant="note" tone="quiet" style={styles.note}>
          {note}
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
