/*
 * Shows an introduction: a calendar in a tinted circle, a heading, a paragraph and one row for
 * each entry of KINDS. It takes no props and keeps no state of its own; the wording goes through
 * t.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';

/**
 * The glyph is also the row's React key, so no two entries may share one.
 */
const KINDS = [
  { glyph: 'calendar', text: 'By date — inspections, insurance, contracts' },
  { glyph: 'meter', text: 'By mileage — oil change, tires, belts' },
  { glyph: 'clock', text: 'By engine hours — generators, heavy machinery' },
] as const;

export function WelcomeStep() {
  const t = useT();
  // The circle appends 1f to tint as its alpha, 31 of 255 or about 12%, which works with a
  // six-digit hex colour.
  const { tint } = useTones();
  return (
    <>
      <View style={[styles.circle, { backgroundColor: `${tint}1f` }]}>
        <Icon name="calendar" size={48} color={tint} />
      </View>
      <Text accessibilityRole="header" variant="bigFigure" weight="heavy" style={styles.middle}>
        {t('Plan your maintenance')}
      </Text>
      <Text tone="quiet" style={styles.middle}>
        {t(
          'Create reminders triggered by a date, a mileage or engine hours. Torvane notifies you before each due date so you never miss a service.',
        )}
      </Text>
      <View style={styles.kinds}>
        {KINDS.map(({ glyph, text }) => (
          <View key={glyph} style={styles.kind}>
            <Icon name={glyph} size={20} color={tint} />
            <Text style={styles.text}>{t(text)}</Text>
          </View>
        ))}
      </View>
    </>
  );
}

/**
 * A radius of 52, half of 104, rounds the square into a circle.
 */
const styles = StyleSheet.create({
  circle: {
    width: 104,
    height: 104,
    borderRadius: 52,
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
  },
  middle: { textAlign: 'center' },
  kinds: { gap: 14, marginTop: 8 },
  kind: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { flex: 1 },
});
