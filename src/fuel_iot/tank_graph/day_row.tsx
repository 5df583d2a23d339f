/*
 * Draws one day of fuel figures as a list row, with the date as title, the level's course beneath
 * it and the litres at the right.
 */
import { StyleSheet, View } from 'react-native';

import { fmtAmount, ListRow, Pill, Text } from '@/kit';

import type { DailyFuelStat } from '../api/monitoring';
import { IOT_COLORS } from '../kit';
import { dayLabel } from '../shared/labels';

interface DayRowProps {
  day: DailyFuelStat;
  /** Names the vehicle, where the rows are of several. */
  named: boolean;
}

/**
 * With `named` set but an empty tag, the title falls back to the date alone. Refills and losses
 * get a pill only above zero, while consumption shows even at 0.
 */
export function DayRow({ day, named }: DayRowProps) {
  const { level_start, level_end, level_min, level_max, total_refill, total_loss, total_consumption } = day;
  // `Math.round` reads only its first argument, so the index that `map` passes along has no
  // effect: 41.6 becomes 42.
  const [start, end, least, most] = [level_start, level_end, level_min, level_max].map(Math.round);
  return (
    <ListRow
      title={named && day.tag ? `${dayLabel(day.stat_date)} · ${day.tag}` : dayLabel(day.stat_date)}
      subtitle={`${start}% → ${end}%   (${least}–${most})`}
      right={
        <View style={styles.amounts}>
          {total_refill > 0 && <Pill title={`+${fmtAmount(total_refill)}`} color={IOT_COLORS.good} />}
          {total_loss > 0 && <Pill title={`−${fmtAmount(total_loss)}`} color={IOT_COLORS.bad} />}
          <Text variant="small" weight="bold">
            {fmtAmount(total_consumption, { unit: 'L' })}
          </Text>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ amounts: { flexDirection: 'row', alignItems: 'center', gap: 6 } });
