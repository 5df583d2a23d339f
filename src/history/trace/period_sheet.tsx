import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { formatDate, formatTime } from '@/core/time/days';
import { Button, fmtDate, Sheet, Text, useTones } from '@/kit';
import { dateTimePicker } from '@/platform/date_time_picker';

import { addDays, periodBetween, startOf, type TracePeriod } from '../shared/period';

interface Span {
  start: Date;
  end: Date;
}

const at = (date: Date, hours: number, minutes = 0) => {
  const moved = new Date(date);
  moved.setHours(hours, minutes, 0, 0);
  return moved;
};

const wholeDay = (date: Date): Span => ({ start: at(date, 0), end: at(date, 23, 59) });

const SHORTCUTS: readonly { label: string; change: (span: Span) => Span }[] = [
  { label: "Aujourd'hui", change: () => wholeDay(new Date()) },
  { label: 'Hier', change: () => wholeDay(addDays(new Date(), -1)) },
  { label: 'Matin', change: ({ start, end }) => ({ start: at(start, 6), end: at(end, 12) }) },
  { label: 'Apres-midi', change: ({ start, end }) => ({ start: at(start, 12), end: at(end, 18) }) },
  { label: 'Nuit', change: ({ start, end }) => ({ start: at(start, 18), end: at(end, 23, 59) }) },
];

interface PeriodSheetProps {
  period: TracePeriod;
  onApply: (period: TracePeriod) => void;
  onClose: () => void;
}

export function PeriodSheet({ period, onApply, onClose }: PeriodSheetProps) {
  const t = useT();
  const { colors } = useTones();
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
      footer={
        <View style={styles.actions}>
          <Button title={t('Cancel')} variant="secondary" onPress={onClose} style={styles.action} />
          <Button title={t('Apply')} onPress={apply} style={styles.action} />
        </View>
      }
    >
      <Moment
        label="Debut"
        value={span.start}
        // A later start takes the end along, which would otherwise lie before it.
        onChange={(start) => setSpan(({ end }) => ({ start, end: end < start ? sameDay(start, end) : end }))}
      />
      <Moment
        label={t('End')}
        value={span.end}
        // On the same day, an earlier end is the next morning.
        onChange={(end) =>
          setSpan(({ start }) => ({ start: formatDate(end) < formatDate(start) ? sameDay(end, start) : start, end }))
        }
      />
      <View style={styles.shortcuts}>
        {SHORTCUTS.map(({ label, change }) => (
          <Pressable
            key={label}
            accessibilityRole="button"
            onPress={() => setSpan(change)}
            style={({ pressed }) => [
              styles.shortcut,
              { borderColor: colors.border, backgroundColor: pressed ? colors.surfaceSecondary : undefined },
            ]}
          >
            <Text variant="small" weight="semibold">
              {label}
            </Text>
          </Pressable>
        ))}
      </View>
    </Sheet>
  );
}

const sameDay = (day: Date, time: Date) => at(day, time.getHours(), time.getMinutes());

interface MomentProps {
  label: string;
  value: Date;
  onChange: (moment: Date) => void;
}

function Moment({ label, value, onChange }: MomentProps) {
  const t = useT();
  const { isDark } = useTheme();
  const { colors, quiet } = useTones();
  const entry = (mode: 'date' | 'time', shown: string) => (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${label}: ${shown}`}
      onPress={async () => {
        const texts = { title: label, accept: t('OK'), dismiss: t('Cancel') };
        const chosen = await dateTimePicker.ask({ mode, value, latest: new Date(), dark: isDark, texts });
        if (chosen) onChange(chosen);
      }}
      style={({ pressed }) => [
        styles.entry,
        { borderColor: colors.inputBorder, backgroundColor: colors.inputBackground },
        pressed && styles.pressed,
      ]}
    >
      {mode === 'date' && <Icon name="clock" size={15} color={quiet} />}
      <Text variant="large" weight="semibold" style={styles.shown}>
        {shown}
      </Text>
    </Pressable>
  );
  return (
    <View style={styles.moment}>
      <Text variant="caption" weight="bold" tone="quiet">
        {label}
      </Text>
      <View style={styles.entries}>
        {entry('date', fmtDate(value))}
        {entry('time', formatTime(value))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  moment: { gap: 4 },
  entries: { flexDirection: 'row', gap: 10 },
  entry: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 10,
  },
  pressed: { opacity: 0.6 },
  shown: { fontVariant: ['tabular-nums'] },
  shortcuts: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  shortcut: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 14, borderWidth: 1, borderRadius: 22 },
  actions: { flexDirection: 'row', gap: 10 },
  action: { flex: 1 },
});
