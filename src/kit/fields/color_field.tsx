/*
 * Shows a fixed set of colours as round swatches in a radio group, under a label of its own. The
 * parent holds the value; a press hands back the option's own spelling of the colour.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';

import { useTones } from '../look/tones';
import { FieldFrame } from './field_frame';

interface ColorFieldProps {
  options: readonly {
    /** A hash sign and six digits. */
    value: string;
    /** For those who do not see it. */
    label: TextKey;
  }[];
  /** One that is not offered leaves all of them unchosen. */
  value: string;
  onChange: (value: string) => void;
}

/**
 * The width of one swatch's press area, and the limit from which the row length follows. Eight
 * options need ceil(8 / 6) = 2 rows, so ceil(8 / 2) = 4 stand in each and the group is 4 × 52 =
 * 208 wide, where filling up the first row would give 6 and 2.
 */
const [WIDTH, MOST_IN_A_ROW] = [52, 6];

/** The colour by which a record is known. */
export function ColorField({ options, value, onChange }: ColorFieldProps) {
  const t = useT();
  const { colors } = useTones();
  // Rows of the same length.
  const inRow = Math.ceil(options.length / Math.ceil(options.length / MOST_IN_A_ROW));
  return (
    <FieldFrame label="Color">
      <View role="radiogroup" style={[styles.swatches, { width: inRow * WIDTH }]}>
        {options.map((color) => {
          // Only the stored value is lowercased, so the options have to be written in lower case:
          // "#AABBCC" finds "#aabbcc".
          const isChosen = color.value === value.toLowerCase();
          return (
            <Pressable
              key={color.value}
              accessibilityRole="radio"
              accessibilityLabel={t(color.label)}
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

/**
 * A ring is 26 + 2 × 3 + 2 × 2 = 36 wide, which leaves 8 free on either side within 52. The
 * negative margin takes that up, so the first ring stands about at the frame's left edge.
 */
const styles = StyleSheet.create({
  swatches: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -9 },
  reach: { width: WIDTH, height: 46, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  ring: { padding: 3, borderWidth: 2, borderRadius: 20 },
  swatch: { width: 26, height: 26, borderWidth: 1, borderRadius: 13 },
});
