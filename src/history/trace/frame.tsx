/*
 * Builds the trace's header with the vehicle's title, a row for moving through the days, and the
 * report button, and puts the caller's content below. The period belongs to the caller: the two
 * arrows, and the sheet that opens from the middle of the row, hand a new one to onPeriod and the
 * row then redraws from its props.
 */
import { useState, type ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { startOf, today } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import type { Period } from '@/core/time/periods';
import { FEATURE_COLORS } from '@/fleet/shared/colors';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { centred, dateWriter, fmtDate, IconButton, Screen, Text, UI_GLYPHS, useTones } from '@/kit';

import { neighbour } from '../shared/period';
import { PeriodSheet } from './period_sheet';

export interface FrameProps {
  tag: string;
  period: Period;
  onPeriod: (period: Period) => void;
  onBack: () => void;
  onReport: () => void;
}

interface TraceFrameProps extends FrameProps {
  /** At the end of the header. */
  action?: ReactNode;
  children: ReactNode;
}

/** The trace's header and what stands below it. The period can be changed at any time, while one loads too. */
export function TraceFrame({ tag, period, onPeriod, onBack, onReport, action, children }: TraceFrameProps) {
  // Where no action is given, an empty View 44 wide keeps its room at the end of the header.
  return (
    <Screen
      wide
      scroll={false}
      title={<VehicleTitle tag={tag} variant="large" />}
      subtitle={<DayRow period={period} onPeriod={onPeriod} />}
      onBack={onBack}
      actions={
        <>
          <IconButton glyph="playbacks" label="Location report" color={FEATURE_COLORS.playback} onPress={onReport} />
          {action ?? <View style={styles.room} />}
        </>
      }
    >
      {children}
    </Screen>
  );
}

function DayRow({ period, onPeriod }: Pick<FrameProps, 'period' | 'onPeriod'>) {
  const t = useT();
  const { colors, tint } = useTones();
  // The sheet is mounted only while this is true, so each opening starts anew from the period then
  // shown.
  const [isOpen, setOpen] = useState(false);
  // Read again as time passes, so that a page left open over midnight gets the right name for its
  // day and a next day to go to.
  const thisDay = useEachSecond(today);
  // Days are compared as text, which works because YYYY-MM-DD sorts by date. On the 10th, a period
  // that begins on the 9th has the 10th as its next, while one that begins on the 10th has none
  // and the arrow is disabled.
  const next = period.firstDay < thisDay ? neighbour(period, 1) : undefined;
  // Both neighbours are counted from the first day and drop a longer range: from the 3rd to the
  // 7th, the next is the 4th alone and the previous the 2nd. Times such as 22:00 to 06:00 still
  // run into the following morning.
  const previous = neighbour(period, -1);
  const { firstDay, lastDay, from, to } = period;
  const day = firstDay === thisDay ? "Aujourd'hui" : fmtDate(startOf(firstDay));
  // The last day is named only if it differs from the first; within one day the time is enough.
  const end = lastDay === firstDay ? to : `${shortDay(startOf(lastDay))} ${to}`;
  return (
    <View style={styles.days}>
      <IconButton
        glyph={UI_GLYPHS.back}
        label="Previous¦the one before"
        size={15}
        color={tint}
        onPress={() => previous && onPeriod(previous)}
      />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Period')}: ${day}, ${from} — ${end}`}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.day, pressed && { backgroundColor: colors.surfaceSecondary }]}
      >
        <Text numberOfLines={1} variant="small" weight="semibold">
          {day}
        </Text>
        <Text numberOfLines={1} variant="note" tone="quiet" style={styles.times}>
          {from} — {end}
        </Text>
      </Pressable>
      <IconButton
        glyph="arrow-right1"
        label="Next¦the one after"
        size={15}
        color={tint}
        disabled={!next}
        onPress={() => next && onPeriod(next)}
      />
      {isOpen && <PeriodSheet period={period} onApply={onPeriod} onClose={() => setOpen(false)} />}
    </View>
  );
}

const shortDay = dateWriter({ day: '2-digit', month: '2-digit' });

/**
 * minWidth 0 lets the middle part shrink between the arrows, so its one-line texts are cut short
 * instead of pushing them out.
 */
const styles = StyleSheet.create({
  days: { ...centred, flexDirection: 'row', alignItems: 'center', marginBottom: -4 },
  day: { flex: 1, minWidth: 0, minHeight: 44, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  times: { fontVariant: ['tabular-nums'] },
  room: { width: 44 },
});
