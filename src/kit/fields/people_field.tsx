/*
 * Shows the chosen people as chips in a box, and a press on it opens a sheet where the choice is
 * changed. The caller owns the ids; the only state kept here is whether the sheet is open. Names
 * come from the loaded colleagues and from those that came with the record, so the chips can be
 * drawn before the list has loaded or after it failed.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { ChoicesSheet } from '../sheets/choices_sheet';
import { Avatar } from '../widgets/marks';
import { useFieldBox } from './field_frame';

interface Person {
  id: number;
  fullname: string;
}

interface PeopleFieldProps {
  /** What they are chosen for: a text for `t`. Shown on the sheet alone, so that a label can stand above. */
  label: TextKey;
  /**
   * The chips stand in this order and have the ids as their keys, so no id may occur twice.
   */
  value: readonly number[];
  onChange: (ids: readonly number[]) => void;
  /**
   * Until there is data the sheet is handed the missing value and not an empty list. It gets a
   * retry only when loading has failed and is not under way again.
   */
  people: Loaded<readonly Person[]>;
  /** Those of the record as it was read: some may have left since. */
  opened?: readonly Person[];
}

/** Which of the colleagues have to do with something. */
export function PeopleField({ label, value, onChange, people, opened = [] }: PeopleFieldProps) {
  const t = useT();
  const { colors, fill } = useTones();
  const [open, setOpen] = useState(false);
  const box = useFieldBox({ focused: open });
  // The loaded list stands first, so its name wins where a person is in both.
  const known = [...(people.data ?? []), ...opened];
  // The set drops duplicates and keeps the order of first sight: known ids 1, 2, 2, 5 and a value
  // of 5, 9 give 1, 2, 5, 9. The chosen ids are added so that one without a known person still has
  // its row in the sheet.
  const everybody = [...new Set([...known.map(({ id }) => id), ...value])];
  // With `||` an empty name falls back to the number too, as does an unknown id: 9 reads "#9".
  const nameOf = (id: number) => known.find((one) => one.id === id)?.fullname || `#${id}`;

  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t(label)}: ${value.map(nameOf).join(', ') || t('Nobody assigned')}`}
        aria-expanded={open}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [box, pressed && styles.pressed]}
      >
        <View style={styles.people}>
          {value.length ? (
            value.map((id) => (
              <View key={id} style={[styles.person, { backgroundColor: colors.surface, borderColor: colors.border }]}>
                <Avatar name={nameOf(id)} size={22} color={fill} />
                <Text numberOfLines={1} variant="caption" weight="semibold" style={styles.name}>
                  {nameOf(id)}
                </Text>
              </View>
            ))
          ) : (
            <Text tone="quiet">{t('Nobody assigned')}</Text>
          )}
        </View>
        <Text tone="quiet">▾</Text>
      </Pressable>
      <ChoicesSheet
        visible={open}
        title={t(label)}
        options={people.data && everybody.map((id) => ({ value: id, name: nameOf(id) }))}
        onRetry={people.failed && !people.loading ? people.reload : undefined}
        values={value}
        onApply={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/**
 * Chips wrap onto further lines, and none is wider than the box: a long name shrinks and is cut
 * off within its chip.
 */
const styles = StyleSheet.create({
  pressed: { opacity: 0.7 },
  people: { flex: 1, minWidth: 0, flexDirection: 'row', flexWrap: 'wrap', gap: 6, paddingVertical: 6 },
  person: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    borderWidth: 1,
    borderRadius: 999,
    padding: 3,
    paddingRight: 10,
  },
  name: { flexShrink: 1 },
});
