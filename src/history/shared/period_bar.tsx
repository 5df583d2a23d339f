/*
 * Shows a period as four buttons, a day and a time for each end, which open a date or time picker.
 * The bar keeps no state: a chosen value is turned into the period's text form, merged into the
 * current period and handed to onChange, and the result comes back through the props. The two date
 * pickers get limits taken from each other's day, and the end day is also limited to now.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { formatDate, formatTime } from '@/core/time/days';
import { Text, useTones } from '@/kit';
import { dateTimePicker } from '@/platform/date_time_picker';

import { startOf, type TracePeriod } from './period';

interface PeriodBarProps {
  period: TracePeriod;
  onChange: (period: TracePeriod) => void;
}

/** The days and times that a page shows; every part of it can be chosen anew. */
export function PeriodBar({ period, onChange }: PeriodBarProps) {
  const { colors } = useTones();
  // from and to are times without a day. Their pickers get them set on today's date, and only the
  // time of the answer is read back, so that date never reaches the period.
  const { firstDay, from, lastDay, to } = period;
  // The period holds its days as text, while the picker and its limits take Date objects.
  const [first, last] = [startOf(firstDay), startOf(lastDay)];
  // The changed part is spread last and so wins over the old value: choosing 08:30 as the start
  // time replaces from and leaves the other three as they were.
  const change = (part: Partial<TracePeriod>) => onChange({ ...period, ...part });
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <View style={styles.end}>
        <Part
          title="Start date"
          shown={shownDay(first)}
          icon="calendar"
          limits={{ latest: last }}
          value={first}
          onChange={(day) => change({ firstDay: formatDate(day) })}
        />
        <Part
          title="Start time"
          shown={from}
          value={startOf(formatDate(new Date()), from)}
          onChange={(time) => change({ from: formatTime(time) })}
        />
      </View>
      <Text tone="quiet">→</Text>
      <View style={styles.end}>
        <Part
          title="End date"
          shown={shownDay(last)}
          limits={{ earliest: first, latest: new Date() }}
          value={last}
          onChange={(day) => change({ lastDay: formatDate(day) })}
        />
        <Part
          title="End time"
          shown={to}
          value={startOf(formatDate(new Date()), to)}
          onChange={(time) => change({ to: formatTime(time) })}
        />
      </View>
    </View>
  );
}

interface PartProps {
  title: string;
  shown: string;
  icon?: GlyphName;
  value: Date;
  /** Of a day; without them a time is asked for. */
  limits?: { earliest?: Date; latest?: Date };
  onChange: (chosen: Date) => void;
}

function Part({ title, shown, icon, value, limits, onChange }: PartProps) {
  const t = useT();
  const { isDark } = useTheme();
  const { colors, quiet } = useTones();
  // Waits for the user's answer. Without one onChange is not called, and the period stays as it
  // is.
  const choose = async () => {
    const texts = { title: t(title), accept: t('OK'), dismiss: t('Cancel') };
    // What counts is that limits is given, not what it holds: an empty object would still ask for
    // a date. When it is undefined, the spread below adds nothing and the picker gets neither
    // earliest nor latest.
    const mode = limits ? 'date' : 'time';
    const chosen = await dateTimePicker.ask({ mode, value, ...limits, dark: isDark, texts });
    if (chosen) onChange(chosen);
  };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t(title)}: ${shown}`}
      onPress={choose}
      style={({ pressed }) => [styles.part, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      {icon && <Icon name={icon} size={15} color={quiet} />}
      <Text variant="small" weight="semibold" style={styles.text}>
        {shown}
      </Text>
    </Pressable>
  );
}

/**
 * French whatever language t uses, with two digits for the day, so the 5th is written 05.
 */
const shownDay = (day: Date) => day.toLocaleDateString('fr-FR', { day: '2-digit', month: 'short', year: 'numeric' });

/**
 * The 44 point minimum keeps short texts such as a time easy to touch. Tabular digits share one
 * width, so the bar does not shift when a time changes.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  end: { flexDirection: 'row' },
  part: {
    minWidth: 44,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 5,
    borderRadius: 8,
  },
  text: { fontVariant: ['tabular-nums'] },
});
