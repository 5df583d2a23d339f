/** When a rule holds. */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { formatTime, readDate, today } from '@/core/time/days';
import { DateField, Text, TONES, useTones } from '@/kit';

import { WEEKDAYS } from './rule_choices';

interface WeekdaysProps {
  /** From Sunday on. */
  value: readonly boolean[];
  onChange: (days: readonly boolean[]) => void;
}

export function Weekdays({ value: days, onChange }: WeekdaysProps) {
  const t = useT();
  const { colors, fill } = useTones();
  return (
    <View style={styles.line}>
      {WEEKDAYS.map((name, day) => {
        const isOn = days[day] ?? false;
        return (
          <Pressable
            key={name}
            accessibilityRole="checkbox"
            accessibilityLabel={t(name)}
            aria-checked={isOn}
            onPress={() => onChange(days.map((was, other) => (other === day ? !was : was)))}
            style={({ pressed }) => [
              styles.day,
              isOn
                ? { backgroundColor: fill, borderColor: fill }
                : { backgroundColor: colors.surface, borderColor: colors.border },
              pressed && styles.pressed,
            ]}
          >
            <Text variant="small" weight="semibold" color={isOn ? TONES.white : colors.text}>
              {t(name)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

interface TimeSlotProps {
  /** "HH:MM". */
  from: string;
  to: string;
  onFrom: (time: string) => void;
  onTo: (time: string) => void;
}

/** From evening to morning it is a night. */
export function TimeSlot({ from, to, onFrom, onTo }: TimeSlotProps) {
  return (
    <View style={styles.line}>
      <Time label="Start time" time={from} onChange={onFrom} />
      <Time label="End time" time={to} onChange={onTo} />
    </View>
  );
}

function Time({ label, time, onChange }: { label: TextKey; time: string; onChange: (time: string) => void }) {
  return (
    <View style={styles.time}>
      <DateField
        label={label}
        mode="time"
        value={readDate(`${today()} ${time}`) ?? readDate(today())}
        // A stored "24:00" shows as such.
        write={() => time}
        onChange={(moment) => moment && onChange(formatTime(moment))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 6 },
  day: { flex: 1, minHeight: 44, borderWidth: 1, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  time: { flex: 1 },
});
