import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { TextKey } from '@/core/i18n';
import { formatDate, formatTime, startOf, today } from '@/core/time/days';
import { DateField } from '@/kit';

import type { Period } from './form_values';

interface PeriodFieldsProps {
  period: Period;
  withTimes: boolean;
  onChange: (changed: Partial<Period>) => void;
}

export function PeriodFields({ period, withTimes, onChange }: PeriodFieldsProps) {
  const from = <DayField label="From" value={period.date1} onChange={(date1) => onChange({ date1 })} />;
  const to = <DayField label="To" value={period.date2} onChange={(date2) => onChange({ date2 })} />;
  if (!withTimes) return <Pair first={from} second={to} />;
  return (
    <>
      <Pair
        first={from}
        second={<TimeField label="From time" value={period.time1} onChange={(time1) => onChange({ time1 })} />}
      />
      <Pair
        first={to}
        second={<TimeField label="To time" value={period.time2} onChange={(time2) => onChange({ time2 })} />}
      />
    </>
  );
}

function Pair({ first, second }: Record<'first' | 'second', ReactNode>) {
  return (
    <View style={styles.pair}>
      <View style={styles.half}>{first}</View>
      <View style={styles.half}>{second}</View>
    </View>
  );
}

interface TextProps {
  label: TextKey;
  value: string;
  onChange: (value: string) => void;
}

function DayField({ label, value, onChange }: TextProps) {
  return (
    <DateField
      label={label}
      value={startOf(value)}
      write={formatDate}
      onChange={(day) => day && onChange(formatDate(day))}
    />
  );
}

/** A time of day as HH:MM, whatever the phone's clock shows. */
export function TimeField({ label, value, onChange }: TextProps) {
  return (
    <DateField
      label={label}
      mode="time"
      value={startOf(today(), value)}
      write={() => value}
      onChange={(time) => time && onChange(formatTime(time))}
    />
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1, minWidth: 0 },
});
