import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { readDate } from '@/core/time/days';
import { fmtDate, IconButton, Text, TONES, UI_GLYPHS, useTones } from '@/kit';
import { RecordCard } from '@/kit/records/cards';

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
  const { error } = useTones();
  const { id, recipient, object, date } = letter;
  const title = letter.title || t('Untitled');
  const day = readDate(date);
  return (
    <View style={styles.place}>
      <RecordCard
        title={title}
        subtitle={recipient || '—'}
        sign={{ glyph: 'new-message', color: COLORS[id % COLORS.length]! }}
        onPress={onPress}
        aside={
          <IconButton
            glyph={UI_GLYPHS.del}
            label={`${t('Delete')}: ${title}`}
            size={18}
            color={error}
            onPress={onDelete}
            style={styles.button}
          />
        }
      >
        <View style={styles.line}>
          <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.object}>
            {object}
          </Text>
          <Text variant="caption" tone="quiet">
            {day ? fmtDate(day) : date}
          </Text>
        </View>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { marginHorizontal: 12, marginTop: 10 },
  line: { flexDirection: 'row', gap: 10 },
  object: { flex: 1, fontStyle: 'italic' },
  button: { alignSelf: 'center', marginRight: 4 },
});
