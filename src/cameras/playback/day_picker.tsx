/*
 * Lets the user pick one of the days that have recordings: a button shows the chosen day, and
 * pressing it opens a sheet with the list. The choice itself belongs to the owner, going out
 * through `onChange` and coming back as `value`. The only state kept here is that of the sheet,
 * which a pick and a dismissal both clear.
 */
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { today } from '@/core/time/days';
import { Pill, Sheet, Text, useTones } from '@/kit';

import { DayButton, writeDay } from '../frame/day_button';
import { CAMERA_COLORS } from '../kit';

interface DayPickerProps {
  /** Those with recordings, newest first. */
  days: readonly string[];
  /**
   * Only shown in the sheet's subtitle, in capitals; it doesn't filter `days`.
   */
  fileType: string;
  value: string;
  onChange: (day: string) => void;
}

/** The header's button with the day, and the sheet that it opens. */
export function DayPicker({ days, fileType, value, onChange }: DayPickerProps) {
  const t = useT();
  const { colors, tint, quiet } = useTones(CAMERA_COLORS.accent);
  // Undefined while the sheet is closed, otherwise the day that was today when it opened. Since
  // the date is read at the press, a screen left open past midnight still marks the right row.
  const [openedOn, setOpenedOn] = useState<string>();
  const close = () => setOpenedOn(undefined);

  const renderDay = ({ item: day }: { item: string }) => {
    // Compared as plain text, so `value` has to be written like the entries of `days`; if it isn't
    // among them, no row is marked.
    const isChosen = day === value;
    return (
      <Pressable
        role="radio"
        aria-checked={isChosen}
        onPress={() => {
          close();
          // Called for the day already chosen as well, so the owner must cope with an unchanged
          // value.
          onChange(day);
        }}
        style={({ pressed }) => [
          styles.row,
          { borderBottomColor: colors.divider },
          (isChosen || pressed) && { backgroundColor: `${CAMERA_COLORS.accent}1a` },
        ]}
      >
        <Icon name="key3" size={16} color={isChosen ? tint : quiet} />
        <Text weight={isChosen ? 'bold' : 'regular'} color={isChosen ? tint : colors.text} style={styles.day}>
          {writeDay(day)}
        </Text>
        {day === openedOn && <Pill title={t('Today')} color={CAMERA_COLORS.running} small />}
        {isChosen && <Icon name="acceptacceptedagreeapprovedcheckboxcheckmark" size={16} color={tint} />}
      </Pressable>
    );
  };

  return (
    <>
      <DayButton day={value} accent={CAMERA_COLORS.accent} onPress={() => setOpenedOn(today())} />
      <Sheet
        visible={openedOn !== undefined}
        title={t('Available days')}
        subtitle={`${days.length} ${t('days')} • ${fileType.toUpperCase()}`}
        scroll={false}
        onClose={close}
      >
        <FlatList
          role="radiogroup"
          data={days}
          keyExtractor={(day) => day}
          renderItem={renderDay}
          style={styles.list}
          ListEmptyComponent={
            <Text tone="quiet" style={styles.none}>
              {t('No recording available')}
            </Text>
          }
        />
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  list: { maxHeight: 400, flexGrow: 0, marginTop: 8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 20,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  day: { flex: 1 },
  none: { padding: 24, textAlign: 'center' },
});
