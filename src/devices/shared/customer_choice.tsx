/** Whose trackers or tickets a hotline screen shows. */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { ChoiceButton } from '@/kit';

import type { CustomerOption } from '../api/hotline/requests';
import { HOTLINE_GLYPHS } from '../kit';

/** Stands for every customer that the user looks after; the server's lists begin with it. */
export const ALL = -1;

export function useCustomerChoice(load: () => Promise<CustomerOption[]>, initial = ALL) {
  const t = useT();
  const { options, retry } = useChoices(load);
  const [id, choose] = useState(initial);
  const name = id === ALL ? t('All accounts') : (options.find((option) => option.id === id)?.name ?? `#${id}`);
  return { id, name, choose, options, retry };
}

export function CustomerButton({ of }: { of: ReturnType<typeof useCustomerChoice> }) {
  const t = useT();
  return (
    <ChoiceButton
      label="Customer"
      glyph={HOTLINE_GLYPHS.customer}
      shown={of.name}
      options={of.options.map(({ id, name }) => ({ value: id, name: id === ALL ? t(name) : name }))}
      value={of.id}
      onChange={of.choose}
      onOpen={of.retry}
      searchable
    />
  );
}
