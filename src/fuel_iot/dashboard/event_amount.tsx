/*
 * Shows the litres of one fuel event in the colour given by the caller and, on request, the levels
 * before and after.
 */
import { StyleSheet, View } from 'react-native';

import { Text, useTones } from '@/kit';

import type { FuelEvent } from '../api/monitoring';
import { levelsText, litresText } from '../shared/labels';

interface EventAmountProps {
  event: FuelEvent;
  color: string;
  /** Says below the litres how full the tank was before and after. */
  levels?: boolean;
}

export function EventAmount({ event, color, levels }: EventAmountProps) {
  const { ink } = useTones();
  // Empty for an event that moved no fuel, such as a low level of 0 litres; the bold line is then
  // left out, but the levels can still show.
  const litres = litresText(event);
  return (
    <View style={styles.amount}>
      {litres ? (
        <Text weight="bold" color={ink(color)} style={styles.litres}>
          {litres}
        </Text>
      ) : null}
      {levels && (
        <Text variant="note" tone="quiet">
          {levelsText(event)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ amount: { alignItems: 'flex-end' }, litres: { fontVariant: ['tabular-nums'] } });
