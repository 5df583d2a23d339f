import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Chip, useTones } from '@/kit';

interface Step<Name> {
  name: Name;
  label: TextKey;
  glyph: GlyphName;
}

interface StepBarProps<Name> {
  steps: readonly Step<Name>[];
  value: Name;
  onChange: (step: Name) => void;
}

/** What is left of the present step stays in sight, so that the way back is seen. */
const LEAD = 72;

/** The steps of a long form, in a line that follows the present one. Each can be opened at any time. */
export function StepBar<Name extends string>({ steps, value, onChange }: StepBarProps<Name>) {
  const t = useT();
  const { colors, quiet, tint, ink } = useTones();
  const line = useRef<ScrollView>(null);
  const places = useRef(new Map<string, number>());
  const present = steps.findIndex(({ name }) => name === value);

  useEffect(() => {
    line.current?.scrollTo({ x: (places.current.get(value) ?? 0) - LEAD, animated: true });
  }, [value]);

  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <ScrollView
        ref={line}
        horizontal
        role="radiogroup"
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.line}
      >
        {steps.map(({ name, label, glyph }, position) => {
          const isDone = position < present;
          const color = isDone ? ink(TONES.green) : position === present ? tint : quiet;
          return (
            <View key={name} onLayout={({ nativeEvent }) => void places.current.set(name, nativeEvent.layout.x)}>
              <Chip
                variant="soft"
                title={t(label)}
                chosen={position === present}
                sign={<Icon name={isDone ? 'tnvchecked' : glyph} size={13} color={color} />}
                onPress={() => onChange(name)}
              />
            </View>
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { borderBottomWidth: StyleSheet.hairlineWidth },
  line: { paddingHorizontal: 12, gap: 8 },
});
