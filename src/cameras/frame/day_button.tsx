import { StyleSheet } from 'react-native';

import { startOf } from '@/core/time/days';
import { dateWriter, PickerButton } from '@/kit';

const writeDate = dateWriter({ day: '2-digit', month: 'short', year: 'numeric' }, 'fr-FR');

/** A day, YYYY-MM-DD, as the camera screens write it in every language. */
export const writeDay = (day: string) => writeDate(startOf(day));

/** The day that a camera screen shows, in its header. */
export function DayButton({ day, accent, onPress }: { day: string; accent: string; onPress: () => void }) {
  return <PickerButton title={writeDay(day)} glyph="key3" accent={accent} onPress={onPress} style={styles.button} />;
}

const styles = StyleSheet.create({
  button: { width: 140, minHeight: 44, marginRight: 4, paddingHorizontal: 8, gap: 6 },
});
