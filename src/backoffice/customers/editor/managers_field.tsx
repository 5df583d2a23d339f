import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { listSubUsers } from '@/fleet_config/api/sub_users';
import { ChoicesSheet, Chevron, Text } from '@/kit';
import { useFieldBox } from '@/kit/fields/field_frame';

interface ManagersFieldProps {
  /** Ids of sub-users. */
  value: readonly string[];
  onChange: (ids: readonly string[]) => void;
}

/** Which of the colleagues look after a customer. */
export function ManagersField({ value, onChange }: ManagersFieldProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const box = useFieldBox({ focused: isOpen });
  const people = useLoad('people', () => listSubUsers());
  const names = new Map(people.data?.map(({ id, fullname }) => [String(id), fullname]));
  const nameOf = (id: string) => names.get(id) || `#${id}`;
  // A partner's customer may be looked after by the partner's people, who aren't listed here.
  const everybody = [...new Set([...names.keys(), ...value])];
  const chosen = value.map(nameOf).join(', ') || t('Nobody assigned');
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Account managers')}: ${chosen}`}
        aria-expanded={isOpen}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [...box, pressed && styles.pressed]}
      >
        <Text numberOfLines={2} tone={value.length ? undefined : 'quiet'} style={styles.names}>
          {chosen}
        </Text>
        <Chevron dir="down" />
      </Pressable>
      <ChoicesSheet
        visible={isOpen}
        title={t('Account managers')}
        options={people.data && everybody.map((id) => ({ value: id, label: nameOf(id) }))}
        onRetry={people.failed && !people.loading ? people.reload : undefined}
        values={value}
        onApply={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.7 },
  names: { flex: 1, paddingVertical: 8 },
});
