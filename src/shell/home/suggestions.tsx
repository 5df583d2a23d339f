/*
 * Draws the feed's suggestions as a row of chips that scrolls sideways. The parent hands in the
 * list and the way to the taxi application. `suggestionAction` turns a pressed chip into either
 * options for that application or a notice, which is shown here as an alert.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { FeedSuggestion } from '@/core/taxi/taxi_api';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import { suggestionAction } from './feed_rules';
import type { TaxiOptions } from './taxi_app';

interface SuggestionsProps {
  suggestions: readonly FeedSuggestion[];
  onOpenTaxi: (options?: TaxiOptions) => void;
}

export function Suggestions({ suggestions, onOpenTaxi }: SuggestionsProps) {
  const t = useT();
  const { alert } = useAppAlert();
  const { colors } = useTones();
  // Stands below the hooks, because React needs the same hooks to run on every render, whether or
  // not there are chips.
  if (!suggestions.length) return null;
  const press = (chip: FeedSuggestion) => {
    const action = suggestionAction(chip, t);
    // The presence of the key decides, not its value. The test also narrows the type, so the other
    // branch may read `notice`.
    if ('taxi' in action) onOpenTaxi(action.taxi);
    else alert(action.notice);
  };
  // The position in each chip's `key` keeps two suggestions with the same `chip.key` apart: they
  // become "a 0" and "a 1".
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.bleed}
      contentContainerStyle={styles.row}
    >
      {suggestions.map((chip, position) => (
        <Pressable
          key={`${chip.key} ${position}`}
          accessibilityRole="button"
          onPress={() => press(chip)}
          style={({ pressed }) => [styles.chip, { backgroundColor: colors.surface }, pressed && styles.pressed]}
        >
          {chip.icon ? (
            <Text aria-hidden variant="figure">
              {chip.icon}
            </Text>
          ) : null}
          <View style={styles.texts}>
            <Text numberOfLines={1} weight="bold">
              {chip.title}
            </Text>
            <Text numberOfLines={1} variant="caption" tone="quiet">
              {chip.subtitle}
            </Text>
          </View>
        </Pressable>
      ))}
    </ScrollView>
  );
}

/**
 * The margin of -16 widens the scrolling area on both sides, and the padding of 16 puts the first
 * chip back in line with the other blocks. Changing one without the other shifts the row.
 * `flexGrow: 0` keeps the row from growing as a `ScrollView` does by default.
 */
const styles = StyleSheet.create({
  bleed: { marginHorizontal: -16, flexGrow: 0 },
  row: { gap: 10, paddingHorizontal: 16 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 56,
    maxWidth: 230,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 16,
  },
  pressed: { opacity: 0.7 },
  texts: { flexShrink: 1, minWidth: 0 },
});
