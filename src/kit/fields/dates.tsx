/*
 * Lets a date or time be picked in the platform's picker and shows it in a framed box. A press
 * asks through `useAskMoment`, waits for the answer and passes a chosen moment to `onChange`; the
 * field keeps no copy of its own, so what it shows follows from `value`. The hook is exported too,
 * for asking without a field.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { titleOf, useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { fleetNow } from '@/core/time/fleet_clock';
import { dateTimePicker } from '@/platform/date_time_picker';
import type { DateTimeQuestion } from '@/platform/date_time_picker/types';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { fmtDate, fmtTime } from '../values/format';
import { FieldFrame, useFieldBox, type FieldProps } from './field_frame';

type Question = Pick<DateTimeQuestion, 'mode' | 'earliest' | 'latest'> & {
  /** Translated; names the picker's window. */
  title: string;
  /**
   * When undefined, the picker opens at the fleet clock's present moment.
   */
  value: Date | undefined;
};

/** Asks the phone's own picker; undefined when the user leaves it. */
export function useAskMoment() {
  // The hooks run here, during render, so that the returned function can be called later from a
  // press handler.
  const t = useT();
  const { isDark } = useTheme();
  return ({ title, value, ...question }: Question) =>
    dateTimePicker.ask({
      ...question,
      value: value ?? fleetNow(),
      dark: isDark,
      texts: { title, accept: t('OK'), dismiss: t('Cancel') },
    });
}

/**
 * Keyed by the field's `mode`; used where the caller gives no `write`.
 */
const WRITERS = { date: fmtDate, time: fmtTime };

interface DateFieldProps extends FieldProps {
  value: Date | undefined;
  onChange: (moment: Date | undefined) => void;
  mode?: 'date' | 'time';
  earliest?: Date;
  latest?: Date;
  /** No day after today. */
  past?: boolean;
  /** In place of the phone's way to write it. */
  write?: (moment: Date) => string;
  /** Offers to empty the field. */
  clearable?: boolean;
  /** What stands there while it is empty; shown as given. */
  empty?: string;
  disabled?: boolean;
}

export function DateField({
  value,
  onChange,
  mode = 'date',
  earliest,
  latest,
  past,
  write,
  clearable = false,
  empty = '—',
  disabled,
  ...frame
}: DateFieldProps) {
  const t = useT();
  // Serves twice: as the start of the button's spoken label and as the title of the picker's
  // window.
  const title = titleOf(t, frame);
  const ask = useAskMoment();
  const { colors, quiet } = useTones();
  // `write` is called only with a real moment; an empty field shows `empty` instead.
  const shown = value ? (write ?? WRITERS[mode])(value) : empty;
  // The clock is read at the press and not at render, so a form left open past midnight still gets
  // the right last day. `past` takes precedence over `latest`. Leaving the picker yields
  // undefined, which must not reach `onChange`, where it would empty the field.
  const choose = async () => {
    const chosen = await ask({ mode, title, value, earliest, latest: past ? fleetNow() : latest });
    if (chosen) onChange(chosen);
  };
  // The clear button stands beside the pressable entry, not within it, so clearing does not open
  // the picker. It takes the place of the calendar or clock icon, and is there only while there is
  // a value to clear and the field is enabled.
  return (
    <FieldFrame {...frame}>
      <View style={[useFieldBox({ error: frame.error, disabled }), styles.box]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`${title}: ${shown}`}
          disabled={disabled}
          onPress={choose}
          style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
        >
          <Text color={value ? colors.text : quiet} style={styles.text}>
            {shown}
          </Text>
          {clearable && value ? null : <Icon glyph={mode === 'date' ? 'calendar' : 'clock'} size={16} color={quiet} />}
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

/**
 * The box gives up its side padding and the entry takes it over, so a press close to the border
 * still counts.
 */
const styles = StyleSheet.create({
  box: { paddingHorizontal: 0, gap: 0 },
  entry: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: 12 },
  text: { flex: 1 },
  pressed: { opacity: 0.6 },
});
