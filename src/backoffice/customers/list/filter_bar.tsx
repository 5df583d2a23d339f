import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { ChoiceButton, ChoiceRow, UI_GLYPHS, type PickerOption } from '@/kit';
import { optionOf } from '@/kit/records/records';

import { listPartners, type AccountQuery } from '../../api/customer_accounts';

/** Whose accounts are listed, in the server's numbers. */
export type AccountFilters = Pick<AccountQuery, 'acctype' | 'enabled' | 'partner'>;

export const ALL: AccountFilters = { acctype: 2, enabled: 2, partner: -1 };

/** Texts for `t`. */
const ACCOUNT_TYPES = [
  { value: 2, label: 'All' },
  { value: 1, label: 'Corporate' },
  { value: 0, label: 'Personal' },
];

const ACCOUNT_STATES = [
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
  const partners = useChoices(listPartners).options;
  const choice = (name: keyof AccountFilters, options: readonly PickerOption<number>[]) => ({
    options,
    value: value[name],
    onChange: (chosen: number) => onChange({ ...value, [name]: chosen }),
  });
  const translated = (options: readonly PickerOption<number>[]) =>
    options.map(({ value: number, label }) => ({ value: number, label: t(label) }));
  return (
    <>
      <ChoiceRow>
        <ChoiceButton label="Account type" glyph="users1" {...choice('acctype', translated(ACCOUNT_TYPES))} />
        <ChoiceButton label="Status" glyph={UI_GLYPHS.filter} {...choice('enabled', translated(ACCOUNT_STATES))} />
      </ChoiceRow>
      {partners.length > 1 && (
        <ChoiceRow>
          <ChoiceButton
            label="Partner"
            glyph="user"
            searchable
            {...choice('partner', [{ value: ALL.partner, label: t('All partners') }, ...partners.map(optionOf)])}
          />
        </ChoiceRow>
      )}
    </>
  );
}
