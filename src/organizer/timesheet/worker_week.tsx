/*
 * Draws one worker's week as a card: the total, a column with a bar for each entry in hours, and
 * pills for what marksOf lets through. The scale of the bars is handed in, so that cards in one
 * list can be compared.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { Pill, Pills, RecordCard, Text, useTones } from '@/kit';
import { dateWriter } from '@/kit/values/format';

import type { TimesheetRow } from '../api/attendance';
import { fmtHours, marksOf } from './week_figures';

interface WorkerWeekProps {
  row: TimesheetRow;
  /** The hours that a full bar stands for. */
  longest: number;
}

/**
 * The place of an entry in hours decides its weekday: 1 January 2024 was a Monday, so index 0 is
 * labelled Monday and index 6 Sunday.
 */
export function WorkerWeek({ row, longest }: WorkerWeekProps) {
  const t = useT();
  const { fullname, matricule, team_name, total_hours, hours } = row;
  const marks = marksOf(row, t);
  return (
    <RecordCard
      title={fullname || '—'}
      subtitle={[matricule || '—', team_name].filter(Boolean).join(' · ')}
      marks={<Text variant="title" weight="heavy">{`${fmtHours(total_hours)}h`}</Text>}
    >
      <View style={styles.week}>
        {hours.map((worked, day) => (
          <Day key={day} label={writeWeekday(new Date(2024, 0, 1 + day))} hours={worked} longest={longest} />
        ))}
      </View>
      {marks.length > 0 && (
        <Pills>
          {marks.map(({ label, color }) => (
            <Pill key={label} title={label} color={color} />
          ))}
        </Pills>
      )}
    </RecordCard>
  );
}

/** Of days of a week that begins with a Monday. */
const writeWeekday = dateWriter({ weekday: 'short' });
/**
 * Height of the longest day's bar. With a longest day of 10 hours, 8 hours give 30 * 8 / 10 = 24.
 */
const FULL = 30;

/**
 * A day without hours keeps a stub of height 2 in the divider's colour, so its column doesn't look
 * missing. Screen readers get label and hours as one image.
 */
function Day({ label, hours, longest }: { label: string; hours: number; longest: number }) {
  const { colors } = useTones();
  const text = hours > 0 ? fmtHours(hours) : '—';
  return (
    <View accessible role="img" accessibilityLabel={`${label}: ${text}`} style={styles.day}>
      <View style={styles.place}>
        <View
          style={[
            styles.bar,
            { height: Math.max(2, (FULL * hours) / longest) },
            { backgroundColor: hours > 0 ? TONES.darkGreen : colors.divider },
          ]}
        />
      </View>
      <Text numberOfLines={1} variant="tiny" tone="quiet">
        {label}
      </Text>
      <Text numberOfLines={1} variant="note" weight="semibold">
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  week: { flexDirection: 'row' },
  day: { flex: 1, alignItems: 'center', gap: 2 },
  place: { height: FULL + 2, justifyContent: 'flex-end' },
  bar: { width: 14, borderRadius: 3 },
});
