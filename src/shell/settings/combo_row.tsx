/*
 * Shows one setting as a row with its label and a button that opens a sheet of options. The row
 * holds only whether the sheet is open; the value belongs to the caller, who learns of a choice
 * through `onChange` and must pass the new value back for the row to show it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { titleOf, useT, type TextKey } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { PickerSheet, Text, useTones, type PickerOption } from '@/kit';

/**
 * With this many options or more the sheet can be searched. The 25 time zones stay just below it.
 */
const SEARCHED_FROM = 26;

interface ComboRowProps {
  label: TextKey;
  options: readonly PickerOption<string>[];
  /** One that is not among the options is shown as it is. */
  value: string;
  onChange: (value: string) => void;
}

export function ComboRow({ label, options, value, onChange }: ComboRowProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const [open, setOpen] = useState(false);
  // Compared as strings, so "5.0" would not find the option "5" and would be shown raw. An empty
  // value that matches no option becomes "---".
  const chosen = options.find((option) => option.value === value);
  const shown = (chosen ? titleOf(t, chosen) : value) || '---';
  return (
    <View style={[styles.row, { borderTopColor: colors.divider }]}>
      <Text aria-hidden variant="small" weight="semibold" style={styles.label}>
        {t(label)}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t(label)}: ${shown}`}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [
          styles.button,
          { borderColor: colors.inputBorder, backgroundColor: colors.inputBackground },
          pressed && styles.pressed,
        ]}
      >
        <Text numberOfLines={1} style={styles.value}>
          {shown}
        </Text>
        <Icon name="arrow-down" size={12} color={quiet} />
      </Pressable>
      <PickerSheet
        visible={open}
        title={t(label)}
        options={options}
        value={value}
        onSelect={onChange}
        onClose={() => setOpen(false)}
        searchable={options.length >= SEARCHED_FROM}
      />
    </View>
  );
}

/**
 * The button takes at most 55% of the row, and the label may shrink below its natural width, so
 * long texts on either side still share the line.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingVertical: 6,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  label: { flex: 1, minWidth: 0 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    minWidth: 112,
    maxWidth: '55%',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 10,
  },
  value: { flexGrow: 1, flexShrink: 1 },
  pressed: { opacity: 0.7 },
});
