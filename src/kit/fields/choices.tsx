/*
 * Draws one set of options as a radio group in two looks: chips that scroll or wrap, and equal
 * segments in a tray. Both are controlled: the chosen option is worked out on each render by
 * comparing its value with the one passed in, and a press only calls `onChange`, so the mark moves
 * once the parent passes the new value back. Titles go through `titleOf`, and the group's spoken
 * name can come from the field around it.
 */
import { use } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Chip } from './chip';
import { FieldName } from './field_frame';

/**
 * The colour is optional: a chip without one takes the row's `accent`, and a chosen segment
 * without one takes the theme's tint.
 */
type ChipOption<Value> = Called & { value: Value; color?: string };

/**
 * Values are compared with `===`, so an object has to be the same instance as the one in
 * `options`. A value that matches none leaves every option unchosen. Pressing the chosen option
 * calls `onChange` again with the same value.
 */
interface ChoiceProps<Value> {
  options: readonly ChipOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
}

/** Filter chips, one of them chosen: in one line that scrolls sideways, or wrapped onto several. */
export function ChipRow<Value>({
  options,
  value,
  onChange,
  scroll = true,
  accent,
}: ChoiceProps<Value> & { scroll?: boolean; accent?: string }) {
  const t = useT();
  const { colors } = useTones();
  // Undefined outside a `FieldFrame`, or in one without a title; the group then has no label.
  const name = use(FieldName);
  // The key is the position, as `Value` may be of a type that cannot serve as a key.
  const chips = options.map((option, position) => (
    <Chip
      key={position}
      title={titleOf(t, option)}
      color={option.color ?? accent}
      chosen={option.value === value}
      onPress={() => onChange(option.value)}
    />
  ));
  if (!scroll) {
    return (
      <View role="radiogroup" aria-label={name} style={styles.wrap}>
        {chips}
      </View>
    );
  }
  return (
    <View style={{ backgroundColor: colors.surface, borderBottomColor: colors.divider, borderBottomWidth: 1 }}>
      <ScrollView
        horizontal
        role="radiogroup"
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.line}
      >
        {chips}
      </ScrollView>
    </View>
  );
}

/** Two to four ways to look at a page, side by side. */
export function Segments<Value>({ options, value, onChange }: ChoiceProps<Value>) {
  const t = useT();
  const { colors, quiet, tint, ink } = useTones();
  const name = use(FieldName);
  return (
    <View role="radiogroup" aria-label={name} style={[styles.segments, { backgroundColor: colors.surfaceSecondary }]}>
      {options.map((option, position) => {
        // Decides the raised ground, the text's colour and what a screen reader is told. The
        // unchosen segment keeps a transparent border in the styles, so choosing it does not shift
        // its text by the border's width.
        const chosen = option.value === value;
        return (
          <Pressable
            key={position}
            accessibilityRole="radio"
            aria-checked={chosen}
            onPress={() => onChange(option.value)}
            style={({ pressed }) => [
              styles.segment,
              chosen && { backgroundColor: colors.surface, borderColor: colors.border },
              pressed && styles.pressed,
            ]}
          >
            <Text
              variant="small"
              weight="semibold"
              color={chosen ? (option.color ? ink(option.color) : tint) : quiet}
              style={styles.segmentLabel}
            >
              {titleOf(t, option)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { paddingHorizontal: 12, gap: 8 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  pressed: { opacity: 0.6 },
  segments: { flexDirection: 'row', borderRadius: 12, padding: 3 },
  segment: {
    flex: 1,
    minHeight: 44,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: 'transparent',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
  },
  segmentLabel: { textAlign: 'center' },
});
