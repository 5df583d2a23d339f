import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { ChoicesSheet, Text, useTones } from '@/kit';
import { FieldFrame, useFieldBox } from '@/kit/fields/field_frame';
import { Avatar } from '@/kit/widgets';

import type { OrganizerMember } from '../api/work_tasks';

interface AssigneesFieldProps {
  value: readonly number[];
  onChange: (ids: readonly number[]) => void;
  members: Loaded<OrganizerMember[]>;
  /** Those of the task as it was read: some may have left since. */
  opened?: readonly OrganizerMember[];
}

/** Who is to do it. */
export function AssigneesField({ value, onChange, members, opened = [] }: AssigneesFieldProps) {
  const t = useT();
  const { colors, fill } = useTones();
  const [open, setOpen] = useState(false);
  const box = useFieldBox({ focused: open });
  const listed = members.data ?? [];
  const everybody = [...listed, ...opened.filter(({ id }) => !listed.some((one) => one.id === id))];
  const nameOf = (id: number) => everybody.find((one) => one.id === id)?.fullname || `#${id}`;
  const names = value.map(nameOf);

  return (
    <FieldFrame label="Assignees">
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Assignees')}: ${names.join(', ') || t('Nobody assigned')}`}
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
        title={t('Assignees')}
        options={members.data && everybody.map(({ id }) => ({ value: id, label: nameOf(id) }))}
        onRetry={members.failed && !members.loading ? members.reload : undefined}
        values={value}
        onApply={onChange}
        onClose={() => setOpen(false)}
      />
    </FieldFrame>
  );
}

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
