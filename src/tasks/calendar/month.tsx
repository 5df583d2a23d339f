import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { addMonths, formatDate } from '@/core/time/days';
import { dateWriter, Panel, StepBar, Text, useTones } from '@/kit';

import { weeksOf, type DueTasks } from './rules';

/** French in every language, as the states are. */
const WEEKDAYS = ['L', 'M', 'M', 'J', 'V', 'S', 'D'];

const writeMonth = dateWriter({ month: 'long', year: 'numeric' });
export const writeDay = dateWriter({ weekday: 'long', day: 'numeric', month: 'long' });

interface MonthProps {
  /** Any day of the month. */
  month: Date;
  onMonth: (month: Date) => void;
  /** The chosen day, "YYYY-MM-DD". */
  day: string;
  onDay: (day: string) => void;
  today: string;
  due: ReadonlyMap<string, DueTasks>;
}

/** A month whose days show what falls due on them. */
export function Month({ month, onMonth, day, onDay, today, due }: MonthProps) {
  const title = writeMonth(month);
  return (
    <Panel style={styles.panel}>
      <StepBar
        title={title}
        back="Previous month"
        forward="Next month"
        onStep={(step) => onMonth(addMonths(month, step))}
      />
      <View aria-hidden style={styles.week}>
        {WEEKDAYS.map((letter, at) => (
          <Text key={at} variant="note" weight="bold" tone="quiet" style={styles.weekday}>
            {letter}
          </Text>
        ))}
      </View>
      <View role="radiogroup" aria-label={title}>
        {weeksOf(month).map((week) => (
          <View key={formatDate(week[0]!)} style={styles.week}>
            {week.map((date) => {
              const name = formatDate(date);
              return (
                <Day
                  key={name}
                  date={date}
                  due={due.get(name)}
                  isOutside={date.getMonth() !== month.getMonth()}
                  isToday={name === today}
                  isChosen={name === day}
                  onPress={() => onDay(name)}
                />
              );
            })}
          </View>
        ))}
      </View>
    </Panel>
  );
}

interface DayProps {
  date: Date;
  due: DueTasks | undefined;
  isOutside: boolean;
  isToday: boolean;
  isChosen: boolean;
  onPress: () => void;
}

function Day({ date, due, isOutside, isToday, isChosen, onPress }: DayProps) {
  const t = useT();
  const { colors, quiet, tint, fill, ink } = useTones();
  const count = due?.tasks.length ?? 0;
  const color = due && (isChosen ? TONES.white : due.color);
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={isChosen}
      accessibilityLabel={[writeDay(date), count && `${count} ${t('task(s)')}`].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        styles.day,
        isToday && { borderColor: tint },
        isChosen && { backgroundColor: fill, borderColor: fill },
        pressed && styles.pressed,
      ]}
    >
      <Text
        maxFontSizeMultiplier={1.2}
        variant="small"
        weight={isChosen || isToday ? 'bold' : 'regular'}
        color={isChosen ? TONES.white : isOutside ? quiet : colors.text}
      >
        {date.getDate()}
      </Text>
      {color ? (
        <View style={styles.due}>
          {count > 1 ? (
            <Text allowFontScaling={false} variant="micro" weight="bold" color={isChosen ? color : ink(color)}>
              {count}
            </Text>
          ) : null}
          <View style={[styles.dot, { backgroundColor: color }]} />
        </View>
      ) : null}
    </Pressable>
  );
}

const SIDE = 44;

const styles = StyleSheet.create({
  panel: { margin: 12, marginBottom: 0, paddingHorizontal: 6, paddingBottom: 8 },
  week: { flexDirection: 'row', justifyContent: 'space-around' },
  // Narrower where there is no room for seven.
  weekday: { flex: 1, maxWidth: SIDE, textAlign: 'center', paddingVertical: 4 },
  day: {
    flex: 1,
    maxWidth: SIDE,
    height: SIDE,
    paddingTop: 8,
    borderRadius: SIDE / 2,
    borderWidth: 1,
    borderColor: 'transparent',
    alignItems: 'center',
  },
  pressed: { opacity: 0.5 },
  due: { flexDirection: 'row', alignItems: 'center', gap: 2, height: 10 },
  dot: { width: 6, height: 6, borderRadius: 3 },
});
