/*
 * Lets the user choose a start and an end moment, by hand or by shortcut, and hands them back as
 * one period. The sheet edits a span of its own, so nothing reaches the caller before Apply, and
 * closing drops the changes. Fields and shortcuts alike replace the span through a state updater,
 * which works from the span in force, and both fields then show the result.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { addDays, formatDate, formatTime, startOf } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import type { Period } from '@/core/time/periods';
import { Answers, Button, DateField, Sheet } from '@/kit';

import { periodBetween } from '../shared/period';

interface Span {
  start: Date;
  end: Date;
}

/**
 * Works on a copy, since setHours changes a date in place and the dates passed in are still held
 * by the state. Seconds are cleared too, so 23:59 means 23:59:00.
 */
const at = (date: Date, hours: number, minutes = 0) => {
  const moved = new Date(date);
  moved.setHours(hours, minutes, 0, 0);
  return moved;
};

const wholeDay = (date: Date): Span => ({ start: at(date, 0), end: at(date, 23, 59) });

/**
 * The first two ignore the span and start from the fleet's today. The others keep the chosen days
 * and change only the hours: "Hier" and then "Matin" gives yesterday from 6:00 to 12:00. Labels
 * serve as React keys as well and must differ.
 */
const SHORTCUTS: readonly { label: string; change: (span: Span) => Span }[] = [
  { label: "Aujourd'hui", change: () => wholeDay(fleetNow()) },
  { label: 'Hier', change: () => wholeDay(addDays(fleetNow(), -1)) },
  { label: 'Matin', change: ({ start, end }) => ({ start: at(start, 6), end: at(end, 12) }) },
  { label: 'Apres-midi', change: ({ start, end }) => ({ start: at(start, 12), end: at(end, 18) }) },
  { label: 'Nuit', change: ({ start, end }) => ({ start: at(start, 18), end: at(end, 23, 59) }) },
];

interface PeriodSheetProps {
  period: Period;
  onApply: (period: Period) => void;
  onClose: () => void;
}

export function PeriodSheet({ period, onApply, onClose }: PeriodSheetProps) {
  const t = useT();
  // The period is read on the first render only; a later one does not replace what the user has
  // chosen.
  const [span, setSpan] = useState<Span>({
    start: startOf(period.firstDay, period.from),
    end: startOf(period.lastDay, period.to),
  });
  const apply = () => {
    onClose();
    onApply(periodBetween(span.start, span.end));
  };
  return (
    <Sheet
      visible
      title="Plage de date"
      onClose={onClose}
      footer={<Answers title={t('Apply')} onPress={apply} onCancel={onClose} />}
    >
      <Moment
        label="Debut"
        value={span.start}
        // A later start takes the end along, which would otherwise lie before it.
        onChange={(start) => setSpan(({ end }) => ({ start, end: end < start ? sameDay(start, end) : end }))}
      />
      <Moment
        label="End"
        value={span.end}
        // On the same day, an earlier end is the next morning.
        onChange={(end) =>
          setSpan(({ start }) => ({ start: formatDate(end) < formatDate(start) ? sameDay(end, start) : start, end }))
        }
      />
      <View style={styles.shortcuts}>
        {SHORTCUTS.map(({ label, change }) => (
          <Button key={label} title={label} variant="secondary" size="sm" onPress={() => setSpan(change)} />
        ))}
      </View>
    </Sheet>
  );
}

/**
 * Day from the first, hours and minutes from the second: the 14th at 10:00 with the 12th at 18:00
 * gives the 14th at 18:00.
 */
const sameDay = (day: Date, time: Date) => at(day, time.getHours(), time.getMinutes());

interface MomentProps {
  label: TextKey;
  value: Date;
  onChange: (moment: Date) => void;
}

function Moment({ label, value, onChange }: MomentProps) {
  // A field may report no moment. That is dropped, so a span has both its dates at any time.
  const field = { value, onChange: (moment?: Date) => moment && onChange(moment) };
  return (
    <View style={styles.moment}>
      <View style={styles.day}>
        <DateField past label={label} {...field} />
      </View>
      <View style={styles.time}>
        <DateField label="Time" mode="time" write={formatTime} {...field} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  moment: { flexDirection: 'row', gap: 10 },
  day: { flex: 3 },
  time: { flex: 2 },
  shortcuts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
