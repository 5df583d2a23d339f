import { StyleSheet, View } from 'react-native';

import type { TextKey } from '@/core/i18n';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface StepBarProps {
  /** The month, week or day that shows. Many languages write a month small, but not where it stands by itself. */
  title: string;
  /** A second line, such as its sums. */
  subtitle?: string;
  /** What the two buttons are called: "Previous month", "Next month". */
  back: TextKey;
  forward: TextKey;
  /** -1 for the one before, 1 for the one after. */
  onStep: (step: -1 | 1) => void;
}

/** Leads from one month or week to the next. */
export function StepBar({ title, subtitle, back, forward, onStep }: StepBarProps) {
  const { colors } = useTones();
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <IconButton glyph={UI_GLYPHS.back} label={back} onPress={() => onStep(-1)} />
      <View style={styles.titles}>
        <Text accessibilityLiveRegion="polite" weight="bold" style={styles.text}>
          {title.charAt(0).toUpperCase() + title.slice(1)}
        </Text>
        {subtitle ? (
          <Text variant="caption" tone="quiet" style={styles.text}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      <IconButton glyph="arrow-right1" label={forward} onPress={() => onStep(1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
  titles: { flex: 1 },
  text: { textAlign: 'center' },
});
