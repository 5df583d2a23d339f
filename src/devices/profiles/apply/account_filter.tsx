/*
 * Lets the user narrow a list of vehicles to some accounts. The choice belongs to the parent: it
 * comes in as `value` and goes out through `onChange`, from the sheet or from the button that
 * resets it to all. Only whether the sheet is open is kept here.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { Button, ChoiceRow, ChoicesSheet, PickerButton } from '@/kit';

import { listFleetCustomers } from '../../api/trackers/fleet';
import { DEV_GLYPHS } from '../../kit';

interface AccountFilterProps {
  /** None stands for all. */
  value: readonly number[];
  onChange: (accounts: readonly number[]) => void;
}

/** Whose vehicles are offered. */
export function AccountFilter({ value, onChange }: AccountFilterProps) {
  const t = useT();
  // Loaded with the bar and not when the sheet opens, because the label needs the name of a chosen
  // account too.
  const accounts = useLoad('accounts', listFleetCustomers);
  const [isOpen, setOpen] = useState(false);
  // Stays undefined until the accounts are there, which the sheet can tell from an empty list. Ids
  // of 0 and below are not offered.
  const options = accounts.data
    ?.filter(({ id }) => id > 0)
    .map(({ id, name, cat }) => ({
      value: id,
      name,
      sub: cat === 'cmp' ? t('Company') : undefined,
    }));
  const [first] = value;
  // None chosen reads as all accounts, and 7 with 9 as `2 accounts`. A single 7 shows its name, or
  // `#7` while the list is loading or does not have it.
  const label =
    first === undefined
      ? t('All accounts')
      : value.length > 1
        ? `${value.length} ${t('accounts')}`
        : (options?.find((option) => option.value === first)?.name ?? `#${first}`);

  return (
    <ChoiceRow>
      <PickerButton
        name={t('Accounts')}
        title={label}
        glyph={DEV_GLYPHS.account}
        onPress={() => setOpen(true)}
        style={styles.button}
      />
      {value.length > 0 && <Button title={t('All')} variant="ghost" onPress={() => onChange([])} />}
      <ChoicesSheet
        visible={isOpen}
        title={t('Accounts')}
        options={options}
        onRetry={accounts.failed && !accounts.loading ? accounts.reload : undefined}
        values={value}
        none={t('All accounts')}
        accept={t('Show vehicles')}
        onApply={onChange}
        onClose={() => setOpen(false)}
      />
    </ChoiceRow>
  );
}

const styles = StyleSheet.create({ button: { flex: 1, minWidth: 0 } });
