import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { formatDate, formatTime, readDate, startOf, today } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import type { Days, Period } from '@/core/time/periods';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { fmtDate } from '../values/format';
import { useAskMoment } from './dates';

type Shown = Days & Partial<Period>;

interface PeriodBarProps<Value> {
  /** Whole days, or a period with its times. A day of "" leaves it open at that end. */
  period: Value;
  onChange: (period: Value) => void;
  /** No day after today. */
  past?: boolean;
  /** Each end's picker stops at the other end. Otherwise an end that passes the other takes it along. */
  bounded?: boolean;
  /** In place of the phone's way to write a day. */
  writeDay?: (day: Date) => string;
}

/** The period that a page shows; every part of it can be chosen anew. */
export function PeriodBar<Value extends Shown>({ period, onChange, past, bounded, writeDay }: PeriodBarProps<Value>) {
  const t = useT();
  const ask = useAskMoment();
  const { colors, tint } = useTones();
  const { firstDay, lastDay } = period;

  const change = (part: keyof Period, text: string) => {
    const next = { ...period, [part]: text };
    onChange(bounded ? next : { ...next, ...takenAlong(next, part) });
  };
  const chooseDay = async (part: keyof Days, title: string) => {
    const earliest = bounded && part === 'lastDay' ? readDate(firstDay) : undefined;
    const latest = (bounded && part === 'firstDay' ? readDate(lastDay) : undefined) ?? (past ? fleetNow() : undefined);
    const day = await ask({ mode: 'date', title, value: readDate(period[part]), earliest, latest });
    if (day) change(part, formatDate(day));
  };
  const chooseTime = async (part: 'from' | 'to', title: string) => {
    const time = await ask({ mode: 'time', title, value: startOf(today(), period[part]) });
    if (time) change(part, formatTime(time));
  };
  const end = (day: keyof Days, dayTitle: string, time: 'from' | 'to', timeTitle: string) => (
    <View style={styles.end}>
      <Part
        title={dayTitle}
        shown={period[day] ? (writeDay ?? fmtDate)(startOf(period[day])) : '—'}
        onPress={() => chooseDay(day, dayTitle)}
      />
      {period[time] ? (
        <Part title={timeTitle} shown={period[time]} onPress={() => chooseTime(time, timeTitle)} />
      ) : null}
    </View>
  );

  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Icon glyph="calendar" size={15} color={tint} />
      {end('firstDay', t('Start date'), 'from', t('Start time'))}
      <Text aria-hidden tone="quiet">
        →
      </Text>
      {end('lastDay', t('End date'), 'to', t('End time'))}
    </View>
  );
}

/** What moves so that the end does not come before the start. */
function takenAlong({ firstDay, lastDay, from = '', to = '' }: Shown, changed: keyof Period): Partial<Period> {
  if (!firstDay || !lastDay || firstDay < lastDay) return {};
  return changed === 'firstDay' || changed === 'from'
    ? { lastDay: firstDay, ...(to < from && { to: '23:59' }) }
    : { firstDay: lastDay, ...(to < from && { from: '00:00' }) };
}

function Part({ title, shown, onPress }: { title: string; shown: string; onPress: () => void }) {
  const { colors } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}: ${shown}`}
      onPress={onPress}
      style={({ pressed }) => [styles.part, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      <Text variant="small" weight="semibold" style={styles.text}>
        {shown}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  // Where room is short a time goes below its day, and the arrow stays between the two ends.
  end: { flexShrink: 1, minWidth: 0, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  part: { minWidth: 44, minHeight: 44, justifyContent: 'center', paddingHorizontal: 4, borderRadius: 8 },
  text: { fontVariant: ['tabular-nums'], textAlign: 'center' },
});
