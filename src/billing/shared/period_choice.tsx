import { View } from 'react-native';

import { presetDays, presetOptions, type Days } from '@/core/time/periods';
import { ChipRow, PeriodBar } from '@/kit';

const PRESETS = presetOptions('thismonth', 'lastmonth', 'thisyear', 'lastyear');

/** The days whose money is shown, and the usual choices of them. */
export function PeriodChoice({ period, onChange }: { period: Days; onChange: (period: Days) => void }) {
  const chosen = PRESETS.find(({ value }) => {
    const { firstDay, lastDay } = presetDays(value);
    return firstDay === period.firstDay && lastDay === period.lastDay;
  });
  return (
    <View>
      <PeriodBar period={period} onChange={onChange} past bounded />
      <ChipRow options={PRESETS} value={chosen?.value} onChange={(preset) => preset && onChange(presetDays(preset))} />
    </View>
  );
}
