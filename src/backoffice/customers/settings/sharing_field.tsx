import { useState } from 'react';

import { splitList } from '@/core/server/form_calls';
import { FormField } from '@/kit';

interface SharingFieldProps {
  /** Ids of the accounts that see the fleet. */
  value: readonly string[] | undefined;
  onChange: (ids: readonly string[]) => void;
}

export function SharingField({ value = [], onChange }: SharingFieldProps) {
  const [typed, setTyped] = useState(() => value.join(','));
  /** Whatever stands between two numbers parts them: run together, they would be another account's. */
  const change = (text: string) => {
    const ids = text.replace(/\D+/g, ',');
    setTyped(ids);
    onChange(splitList(ids));
  };
  return (
    <FormField
      label="Shared with (account ids)"
      hint="Comma separated list of accounts allowed to see this fleet."
      value={typed}
      onChange={change}
      keyboardType="numeric"
    />
  );
}
