import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';

import { readable } from '../look/ink';
import { useTones } from '../look/tones';

interface ChipOption<Value> {
  value: Value;
  label: string;
  color?: string;
}

interface ChoiceProps<Value> {
  options: readonly ChipOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  accent?: string;
}

/** Filter chips, one of them chosen: in one line that scrolls sideways, or wrapped onto several. */
export function ChipRow<Value>({
  options,
  value,
  onChange,
  scroll = true,
  accent,
}: ChoiceProps<Value> & { scroll?: boolean }) {
  const t = useT();
  const { colors, fill } = useTones(accent);
  const chips = options.map((option, position) => {
    const chosen = option.value === value;
    const color = option.color ? readable(option.color, '#ffffff') : fill;
    return (
      <Pressable
        key={position}
        accessibilityRole="radio"
        aria-checked={chosen}
        onPress={() => onChange(option.value)}
        style={({ pressed }) => [styles.reach, pressed && styles.pressed]}
      >
        <View
          style={[
            styles.chip,
            { borderColor: chosen ? color : colors.border },
            chosen ? { backgroundColor: color } : undefined,
          ]}
        >
          <Text numberOfLines={1} style={[styles.label, { color: chosen ? '#fff' : colors.text }]}>
            {t(option.label)}
          </Text>
        </View>
      </Pressable>
    );
  });
  if (!scroll) {
    return (
      <View role="radiogroup" style={styles.wrap}>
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
export function Segments<Value>({ options, value, onChange, accent }: ChoiceProps<Value>) {
  const t = useT();
  const { colors, quiet, tint, ink } = useTones(accent);
  return (
    <View role="radiogroup" style={[styles.segments, { backgroundColor: colors.surfaceSecondary }]}>
      {options.map((option, position) => {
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
            <Text style={[styles.segmentLabel, { color: chosen ? (option.color ? ink(option.color) : tint) : quiet }]}>
              {t(option.label)}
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
  reach: { minHeight: 44, minWidth: 44, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  chip: { borderWidth: 1, borderRadius: 999, paddingHorizontal: 14, paddingVertical: 7, alignItems: 'center' },
  label: { fontSize: 12, fontWeight: '600' },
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
  segmentLabel: { fontSize: 13, fontWeight: '600', textAlign: 'center' },
});
