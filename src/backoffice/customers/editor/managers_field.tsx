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
  const options = people.data?.map(({ id, fullname }) => ({ value: String(id), label: fullname || `#${id}` }));
  const names = value.map((id) => options?.find((one) => one.value === id)?.label ?? `#${id}`).join(', ');
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Account managers')}: ${names || t('Nobody assigned')}`}
        aria-expanded={isOpen}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [...box, pressed && styles.pressed]}
      >
        <Text numberOfLines={2} tone={names ? undefined : 'quiet'} style={styles.names}>
          {names || t('Nobody assigned')}
        </Text>
        <Chevron dir="down" />
      </Pressable>
      <ChoicesSheet
        visible={isOpen}
        title={t('Account managers')}
        options={options}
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
