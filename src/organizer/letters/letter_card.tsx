/*
 * Draws one letter as a card with its title, recipient, object and date, and hands presses and
 * deletion to the callbacks. Missing texts are replaced or dropped, so that a letter without a
 * title or recipient can still be recognised and opened.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { readDate } from '@/core/time/days';
import { fmtDate, RecordCard, Text, TONES } from '@/kit';

import type { OrganizerCourier } from '../api/letters';

/** They mean nothing: a letter keeps its colour, by which it is found again. */
const COLORS = [TONES.amber, '#06b6d4', TONES.violet, '#ec4899', '#10b981', '#6366f1'];

interface LetterCardProps {
  letter: OrganizerCourier;
  onPress: () => void;
  onDelete: () => void;
}

export function LetterCard({ letter, onPress, onDelete }: LetterCardProps) {
  const t = useT();
  const { id, title, recipient, object, date } = letter;
  // A date that cannot be read is shown as it came, not hidden.
  const read = readDate(date);
  const day = read ? fmtDate(read) : date;
  const name = title || t('Untitled');
  // The id alone picks the colour, so sorting or searching does not change it: with six colours,
  // letter 8 gets index 2, the violet.
  return (
    <RecordCard
      title={name}
      name={[name, recipient, day].filter(Boolean).join(', ')}
      subtitle={recipient || '—'}
      sign={{ glyph: 'new-message', color: COLORS[id % COLORS.length]! }}
      onPress={onPress}
      onDelete={onDelete}
    >
      <View style={styles.line}>
        <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.object}>
          {object}
        </Text>
        <Text variant="caption" tone="quiet">
          {day}
        </Text>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 10 },
  object: { flex: 1, fontStyle: 'italic' },
});
