import { useChoices } from '@/core/state/choices';
import { ChoiceButton, ChoiceRow, optionOf, UI_GLYPHS, type PickerOption } from '@/kit';

import { listPartners, type AccountQuery } from '../../api/customer_accounts';

/** Whose accounts are listed, in the server's numbers. */
export type AccountFilters = Pick<AccountQuery, 'acctype' | 'enabled' | 'partner'>;

export const ALL: AccountFilters = { acctype: 2, enabled: 2, partner: -1 };

const ACCOUNT_TYPES = [
  { value: 2, label: 'All' },
  { value: 1, label: 'Corporate' },
  { value: 0, label: 'Personal' },
] satisfies readonly PickerOption<number>[];

const ACCOUNT_STATES = [
  { value: 2, label: 'All' },
  { value: 1, label: 'Actived' },
  { value: 3, label: 'Locked' },
  { value: 0, label: 'Disabled' },
] satisfies readonly PickerOption<number>[];

interface FilterBarProps {
  value: AccountFilters;
  onChange: (filters: AccountFilters) => void;
}

export function FilterBar({ value, onChange }: FilterBarProps) {
  const partners = useChoices(listPartners).options;
  const choice = (name: keyof AccountFilters, options: readonly PickerOption<number>[]) => ({
    options,
    value: value[name],
    onChange: (chosen: number) => onChange({ ...value, [name]: chosen }),
  });
  return (
    <>
      <ChoiceRow>
        <ChoiceButton label="Account type" glyph="users1" {...choice('acctype', ACCOUNT_TYPES)} />
        <ChoiceButton label="Status" glyph={UI_GLYPHS.filter} {...choice('enabled', ACCOUNT_STATES)} />
      </ChoiceRow>
      {partners.length > 1 && (
        <ChoiceRow>
          <ChoiceButton
            label="Partner"
            glyph="user"
            searchable
            {...choice('partner', [{ value: ALL.partner, label: 'All partners' }, ...partners.map(optionOf)])}
          />
        </ChoiceRow>
      )}
    </>
  );
}
