import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Glyph } from '@/core/theme/icon';
import { PickerButton, PickerSheet, UI_GLYPHS, useTones, type PickerOption } from '@/kit';

import { listPartners, type AccountQuery } from '../../api/customer_accounts';

/** Whose accounts are listed, in the server's numbers. */
export type AccountFilters = Pick<AccountQuery, 'acctype' | 'enabled' | 'partner'>;

export const ALL: AccountFilters = { acctype: 2, enabled: 2, partner: -1 };

/** Texts for `t`. */
const TYPES = [
  { value: 2, label: 'All' },
  { value: 1, label: 'Corporate' },
  { value: 0, label: 'Personal' },
];

const STATES = [
  { value: 2, label: 'All' },
  { value: 1, label: 'Actived' },
  { value: 3, label: 'Locked' },
  { value: 0, label: 'Disabled' },
];

interface FilterBarProps {
  value: AccountFilters;
  onChange: (filters: AccountFilters) => void;
}

export function FilterBar({ value, onChange }: FilterBarProps) {
  const t = useT();
  const { colors } = useTones();
  const partners = useChoices(listPartners).options;
  const translated = (options: readonly PickerOption<number>[]) =>
    options.map(({ value: number, label }) => ({ value: number, label: t(label) }));
  const choice = (name: keyof AccountFilters) => ({
    value: value[name],
    onSelect: (chosen: number) => onChange({ ...value, [name]: chosen }),
  });
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface }]}>
      <Choice title={t('Account type')} glyph="users1" options={translated(TYPES)} {...choice('acctype')} />
      <Choice title={t('Status')} glyph={UI_GLYPHS.filter} options={translated(STATES)} {...choice('enabled')} />
      {partners.length > 1 && (
        <Choice
          title={t('Partner')}
          glyph="user"
          options={[
            { value: ALL.partner, label: t('All partners') },
            ...partners.map(({ id, name }) => ({ value: id, label: name || `#${id}` })),
          ]}
          searchable
          wide
          {...choice('partner')}
        />
      )}
    </View>
  );
}

interface ChoiceProps {
  title: string;
  glyph: Glyph;
  options: readonly PickerOption<number>[];
  value: number;
  onSelect: (value: number) => void;
  searchable?: boolean;
  /** In a line of its own: names are long. */
  wide?: boolean;
}

function Choice({ wide = false, glyph, ...sheet }: ChoiceProps) {
  const [isOpen, setOpen] = useState(false);
  const { options, title, value } = sheet;
  const label = options.find((option) => option.value === value)?.label ?? `#${value}`;
  return (
    <View style={wide ? styles.wide : styles.half}>
      <PickerButton name={title} label={label} glyph={glyph} onPress={() => setOpen(true)} />
      <PickerSheet {...sheet} visible={isOpen} onClose={() => setOpen(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 12, paddingVertical: 8 },
  half: { flexBasis: '40%', flexGrow: 1, minWidth: 0 },
  wide: { flexBasis: '100%' },
});
