import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { dateTimePicker } from '@/platform/date_time_picker';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { fmtDate, fmtTime } from '../values/format';
import { FieldFrame, useFieldBox, type FieldProps } from './field_frame';

const CALENDAR = 'calendar';

interface MomentProps {
  mode: 'date' | 'time';
  /** Translated; names the button and the picker's window. */
  title: string;
  value: Date | undefined;
  onChange: (moment: Date) => void;
  earliest?: Date;
  latest?: Date;
}

/** Asks the phone's own picker. */
function useAsk() {
  const t = useT();
  const { isDark } = useTheme();
  return async ({ mode, title, value, onChange, earliest, latest }: MomentProps) => {
    const chosen = await dateTimePicker.ask({
      mode,
      value: value ?? new Date(),
      earliest,
      latest,
      dark: isDark,
      texts: { title, accept: t('OK'), dismiss: t('Cancel') },
    });
    if (chosen) onChange(chosen);
  };
}

interface DateFieldProps extends FieldProps {
  label: string;
  value: Date | undefined;
  onChange: (moment: Date | undefined) => void;
  mode?: 'date' | 'time';
  earliest?: Date;
  latest?: Date;
  /** Offers to empty the field. */
  clearable?: boolean;
  disabled?: boolean;
}

export function DateField({
  label,
  hint,
  error,
  value,
  onChange,
  mode = 'date',
  earliest,
  latest,
  clearable = false,
  disabled,
}: DateFieldProps) {
  const t = useT();
  const ask = useAsk();
  const { colors, quiet } = useTones();
  const shown = value ? (mode === 'date' ? fmtDate : fmtTime)(value) : '—';
  return (
    <FieldFrame label={label} hint={hint} error={error}>
      <View style={[useFieldBox({ error, disabled }), styles.box]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${t(label)}: ${shown}`}
          disabled={disabled}
          onPress={() => ask({ mode, title: t(label), value, onChange, earliest, latest })}
          style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
        >
          <Text color={value ? colors.text : quiet} style={styles.text}>
            {shown}
          </Text>
          {clearable && value ? null : <Icon glyph={CALENDAR} size={16} color={quiet} />}
        </Pressable>
        {clearable && value && !disabled ? (
          <IconButton
            glyph={UI_GLYPHS.close}
            size={12}
            color={quiet}
            label="Clear"
            onPress={() => onChange(undefined)}
          />
        ) : null}
      </View>
    </FieldFrame>
  );
}

interface PeriodBarProps {
  from: Date;
  to: Date;
  onChange: (from: Date, to: Date) => void;
  /** Also asks for the times of day. */
  withTime?: boolean;
  latest?: Date;
  accent?: string;
}

/** The period that a page shows. The end never comes before the start. */
export function PeriodBar({ from, to, onChange, withTime = false, latest, accent }: PeriodBarProps) {
  const t = useT();
  const { colors, tint } = useTones(accent);
  const start = (moment: Date) => onChange(moment, moment > to ? endAfter(moment, to) : to);
  const end = (moment: Date) => onChange(moment < from ? startBefore(moment, from) : from, moment);
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Icon glyph={CALENDAR} size={16} color={tint} />
      <View style={styles.end}>
        <Moment mode="date" title={t('Start date')} value={from} onChange={start} latest={latest} />
        {withTime && <Moment mode="time" title={t('Start time')} value={from} onChange={start} />}
      </View>
      <Text tone="quiet">→</Text>
      <View style={styles.end}>
        <Moment mode="date" title={t('End date')} value={to} onChange={end} latest={latest} />
        {withTime && <Moment mode="time" title={t('End time')} value={to} onChange={end} />}
      </View>
    </View>
  );
}

function Moment(props: MomentProps) {
  const ask = useAsk();
  const shown = props.value ? (props.mode === 'date' ? fmtDate : fmtTime)(props.value) : '—';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${props.title}: ${shown}`}
      onPress={() => ask(props)}
      style={({ pressed }) => [styles.moment, pressed && styles.pressed]}
    >
      <Text variant="small" weight="semibold" style={styles.momentText}>
        {shown}
      </Text>
    </Pressable>
  );
}

/** Moves the other end to the same day, keeping its time of day where that fits. */
function endAfter(start: Date, end: Date) {
  const moved = new Date(start);
  moved.setHours(end.getHours(), end.getMinutes(), end.getSeconds(), end.getMilliseconds());
  return moved > start ? moved : start;
}

function startBefore(end: Date, start: Date) {
  const moved = new Date(end);
  moved.setHours(start.getHours(), start.getMinutes(), start.getSeconds(), start.getMilliseconds());
  return moved < end ? moved : end;
}

const styles = StyleSheet.create({
  box: { paddingHorizontal: 0, gap: 0 },
  entry: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: 12 },
  text: { flex: 1 },
  pressed: { opacity: 0.6 },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: 2,
    paddingHorizontal: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  moment: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
  end: { flexDirection: 'row' },
  momentText: { fontVariant: ['tabular-nums'] },
});
