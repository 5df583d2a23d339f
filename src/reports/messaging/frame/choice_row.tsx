import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { Chevron, Pill, Text } from '@/kit';
import { FieldFrame, useFieldBox } from '@/kit/fields/field_frame';

import { MSG_ACCENT, MSG_COLORS } from '../../kit';
import { MultiPicker, type MultiOption } from '../../shared/multi_picker';
import { labelsOf } from './choices';

interface ChoiceRowProps<Value> {
  label: TextKey;
  /** Of its picker. */
  hint?: TextKey;
  choices: Choices<MultiOption<Value>>;
  /** What can be picked now, where that is not all of them. */
  offered?: readonly MultiOption<Value>[];
  value: readonly Value[];
  onChange: (value: Value[]) => void;
  /** What it means that nothing is chosen, where that is more than none; shown as given, and without a count. */
  otherwise?: string;
  /** Of the count while it is 0. */
  noneColor?: string;
}

/** More than any line has room for; a rule can name thousands of vehicles. */
const MOST_NAMES = 40;

/** A form's choice of several: their names and their count, and the picker that changes them. */
export function ChoiceRow<Value extends string | number>(props: ChoiceRowProps<Value>) {
  const { label, hint, choices, offered, value, onChange, otherwise, noneColor = MSG_COLORS.off } = props;
  const t = useT();
  const box = useFieldBox({});
  const [isOpen, setOpen] = useState(false);
  const shown = labelsOf(value.slice(0, MOST_NAMES), choices.options).join(', ') || otherwise || t('None');
  const count = value.length || !otherwise ? String(value.length) : '';

  const open = () => {
    choices.retry();
    setOpen(true);
  };
  const confirm = (chosen: Value[]) => {
    if (chosen.join() !== value.join()) onChange(chosen);
    setOpen(false);
  };

  return (
    <FieldFrame label={label}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t(label)}: ${shown}${count && ` (${count})`}`}
        onPress={open}
        style={({ pressed }) => [box, pressed && styles.pressed]}
      >
        <Text numberOfLines={1} tone={value.length || otherwise ? undefined : 'quiet'} style={styles.names}>
          {shown}
        </Text>
        {count ? (
          <View>
            <Pill title={count} color={value.length ? MSG_ACCENT : noneColor} />
          </View>
        ) : null}
        <Chevron size={13} />
      </Pressable>
      <MultiPicker
        visible={isOpen}
        title={t(label)}
        hint={hint && t(hint)}
        options={offered ?? choices.options}
        value={value}
        onConfirm={confirm}
        onClose={() => setOpen(false)}
      />
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  names: { flex: 1, minWidth: 0 },
  pressed: { opacity: 0.7 },
});
