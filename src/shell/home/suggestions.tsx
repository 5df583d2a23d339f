import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { FeedSuggestion } from '@/core/taxi/taxi_api';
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
  const { colors, quiet } = useTones();
  if (!suggestions.length) return null;
  const press = (chip: FeedSuggestion) => {
    const action = suggestionAction(chip, t);
    if ('taxi' in action) onOpenTaxi(action.taxi);
    else alert(action.notice);
  };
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
            <Text aria-hidden style={styles.icon}>
              {chip.icon}
            </Text>
          ) : null}
          <View style={styles.texts}>
            <Text numberOfLines={1} style={[styles.title, { color: colors.text }]}>
              {chip.title}
            </Text>
            <Text numberOfLines={1} style={[styles.subtitle, { color: quiet }]}>
              {chip.subtitle}
            </Text>
          </View>
        </Pressable>
      ))}
    </ScrollView>
  );
}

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
  icon: { fontSize: 22 },
  texts: { flexShrink: 1, minWidth: 0 },
  title: { fontSize: 14, fontWeight: '700' },
  subtitle: { fontSize: 12 },
});
