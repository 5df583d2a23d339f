import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { GEOZONE_TYPES } from '@/fleet/shared/geozone_types';
import { ChipRow, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { GEOZONE_COLORS } from '../kit';

interface ChoiceProps<Value> {
  value: Value;
  onChange: (value: Value) => void;
}

export function ZoneTypeField({ value, onChange }: ChoiceProps<number>) {
  return (
    <FieldFrame label="Type">
      <ChipRow<number> scroll={false} options={GEOZONE_TYPES} value={value} onChange={onChange} />
    </FieldFrame>
  );
}

export function ZoneColorField({ value, onChange }: ChoiceProps<string>) {
  const t = useT();
  const { colors } = useTones();
  return (
    <FieldFrame label="Color">
      <View role="radiogroup" style={styles.swatches}>
        {GEOZONE_COLORS.map((color) => {
          const isChosen = color.value === value.toLowerCase();
          return (
            <Pressable
              key={color.value}
              accessibilityRole="radio"
              accessibilityLabel={t(color.name)}
              aria-checked={isChosen}
              onPress={() => onChange(color.value)}
              style={({ pressed }) => [styles.reach, pressed && styles.pressed]}
            >
              <View style={[styles.ring, { borderColor: isChosen ? colors.text : 'transparent' }]}>
                <View style={[styles.swatch, { backgroundColor: color.value, borderColor: colors.border }]} />
              </View>
            </Pressable>
          );
        })}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  // Two rows of six.
  swatches: { flexDirection: 'row', flexWrap: 'wrap', width: 6 * 52, marginLeft: -9 },
  reach: { width: 52, height: 46, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  ring: { padding: 3, borderWidth: 2, borderRadius: 20 },
  swatch: { width: 26, height: 26, borderWidth: 1, borderRadius: 13 },
});
