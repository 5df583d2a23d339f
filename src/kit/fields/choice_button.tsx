import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { titleOf, useT, type TextKey } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';

import { useTones } from '../look/tones';
import { PickerButton, PickerSheet, type PickerOption } from './pickers';

interface ChoiceButtonProps<Value> {
  /** What is chosen here, and the title of its sheet: a text for `t`. */
  label: TextKey;
  glyph: Glyph;
  /** What it says of the present choice, as it is shown; default: that option's label. */
  shown?: string;
  options: readonly PickerOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  onOpen?: () => void;
  searchable?: boolean;
}

/** One filter of a list: says what is chosen, and opens what there is to choose from. */
export function ChoiceButton<Value>(props: ChoiceButtonProps<Value>) {
  const { label, glyph, options, value, onChange, onOpen, searchable } = props;
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const chosen = options.find((option) => option.value === value);
  return (
    <View style={styles.choice}>
      <PickerButton
        name={t(label)}
        title={props.shown ?? (chosen ? titleOf(t, chosen) : `#${value}`)}
        glyph={glyph}
        onPress={() => {
          onOpen?.();
          setOpen(true);
        }}
      />
      <PickerSheet
        visible={isOpen}
        title={t(label)}
        options={options}
        value={value}
        onSelect={onChange}
        onClose={() => setOpen(false)}
        searchable={searchable}
      />
    </View>
  );
}

/** The filters of a list side by side. */
export function ChoiceRow({ children }: { children: ReactNode }) {
  const { colors } = useTones();
  return (
    <View style={[styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>{children}</View>
  );
}

const styles = StyleSheet.create({
  choice: { flex: 1, minWidth: 0 },
  row: {
    flexDirection: 'row',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
});
