import { useEffect, useState } from 'react';

import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';

import type { FinanceChoices } from '../api/finances';
import { useBillingLoad } from '../shared/use_billing';
import { readKeptTaxes, readTaxes } from './figures';

/** Several presses in a row ask the server once. */
const PAUSE = 250;

/** The taxes for the choices, never those for others. What the device has kept of them shows until the server answers. */
export function useTaxes(choices: FinanceChoices) {
  const { date1, date2, filter, viewtype, modes } = choices;
  const key = [date1, date2, filter, viewtype, modes?.join('')];
  const name = useKeyName(key) ?? '';
  const isSettled = useRested(name);
  const kept = useLoad(key, () => readKeptTaxes(name));
  const read = useBillingLoad(
    ['invoice', 'payment', 'summary'],
    isSettled ? key : null,
    () => readTaxes(choices, name),
    { whenSeen: true },
  );
  const { reading, failed, reload } = read;
  return { ...(read.data ?? kept.data), reading: reading || !isSettled, failed, reload };
}

/** False from a change until it has stood for a moment. */
function useRested(value: string) {
  const [rested, setRested] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setRested(value), PAUSE);
    return () => clearTimeout(timer);
  }, [value]);
  return rested === value;
}
