/*
 * Draws a strip of radio buttons with which the type of a map is chosen. It keeps no state: the
 * caller holds the type, gets the pressed one through `onChange` and must hand it back as
 * `mapType` before the filled pill moves.
 */
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import type { MapType } from '@/platform/map/types';

import { readable } from '../look/ink';
import { Text } from '../look/text';

const TYPES: readonly (readonly [MapType, TextKey])[] = [
  ['standard', 'Plan'],
  ['satellite', 'Sat'],
  ['hybrid', 'Hyb'],
];
/**
 * `as const` keeps the new entry a pair; without it the entry would widen to an array of strings
 * and no longer carry a map type and its text key.
 */
const WITH_TERRAIN = [...TYPES, ['terrain', 'Ter'] as const];

/**
 * Each fill belongs with the text that stands on it: the blue is fitted to white letters, the
 * white takes black ones.
 */
const CHOSEN = {
  blue: { fill: readable(TONES.blue, TONES.white), text: TONES.white },
  white: { fill: TONES.white, text: '#000000' },
};

interface MapTypeSwitchProps {
  mapType: MapType;
  onChange: (type: MapType) => void;
  /** The colour of the chosen type. */
  variant?: keyof typeof CHOSEN;
  /**
   * Adds terrain as the fourth choice. Without it a `mapType` of terrain leaves no option checked.
   */
  terrain?: boolean;
  /** Places it on its map. */
  style?: StyleProp<ViewStyle>;
}

export function MapTypeSwitch({ mapType, onChange, variant = 'blue', terrain, style }: MapTypeSwitchProps) {
  const t = useT();
  const { fill, text } = CHOSEN[variant];
  return (
    <View role="radiogroup" accessibilityLabel={t('Map type')} style={[styles.strip, style]}>
      {(terrain ? WITH_TERRAIN : TYPES).map(([type, name]) => {
        // A press on the chosen type calls `onChange` as well, with the same type.
        const chosen = type === mapType;
        return (
          <Pressable
            key={type}
            accessibilityRole="radio"
            aria-checked={chosen}
            onPress={() => onChange(type)}
            style={styles.option}
          >
            <View style={[styles.pill, chosen && { backgroundColor: fill }]}>
              <Text maxFontSizeMultiplier={1.3} variant="caption" weight="bold" color={chosen ? text : TONES.white}>
                {t(name)}
              </Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The padding belongs to the option, so at least 46 by 44 can be pressed while the pill inside may
 * be as small as 38 by 36.
 */
const styles = StyleSheet.create({
  strip: { flexDirection: 'row', borderRadius: 10, backgroundColor: '#000000b3' },
  option: { minWidth: 46, minHeight: 44, padding: 4 },
  pill: { flex: 1, borderRadius: 7, paddingHorizontal: 7, alignItems: 'center', justifyContent: 'center' },
});
