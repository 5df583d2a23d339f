import { useState } from 'react';
import { View } from 'react-native';

import { presetDays, presetOptions, type Days, type Preset } from '@/core/time/periods';
import { ChipRow, PeriodBar } from '@/kit';

const PRESETS = presetOptions('thismonth', 'lastmonth', 'thisyear', 'lastyear');

/** The days whose money is shown, and the usual choices of them. */
export function PeriodChoice({ period, onChange }: { period: Days; onChange: (period: Days) => void }) {
  // In January this month and this year are the same days: the chip that was pressed is the chosen one.
  const [pressed, setPressed] = useState<Preset>();
  const matching = PRESETS.map(({ value }) => value).filter((preset) => {
    const { firstDay, lastDay } = presetDays(preset);
    return firstDay === period.firstDay && lastDay === period.lastDay;
  });
  const choose = (preset: Preset | undefined) => {
    if (!preset) return;
    setPressed(preset);
    onChange(presetDays(preset));
  };
  return (
    <View>
      <PeriodBar period={period} onChange={onChange} past bounded />
      <ChipRow
        options={PRESETS}
        value={matching.find((preset) => preset === pressed) ?? matching[0]}
        onChange={choose}
      />
    </View>
  );
}
