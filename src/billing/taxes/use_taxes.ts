import { useEffect, useEffectEvent, useState } from 'react';

import { writeFinancesCache } from '@/core/billing/invoice_caches';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';

import { FINANCE_PAGES, listFinances, type FinanceChoices } from '../api/finances';
import { useRereading } from '../shared/use_billing';
import { readKeptTaxes, sumTaxes } from './figures';

/** Several presses in a row ask the server once. */
const PAUSE = 250;

/**
 * The taxes for the choices, never those for others. What the device has kept of them shows until the server has given
 * all; without that they count up.
 */
export function useTaxes(choices: FinanceChoices) {
  const { date1, date2, filter, viewtype, modes } = choices;
  const key = [date1, date2, filter, viewtype, modes?.join('')];
  const name = useKeyName(key) ?? '';
  const isSettled = useRested(name);
  const kept = useLoad(key, () => readKeptTaxes(name));
  const invoices = usePages(isSettled ? key : null, (asked) => listFinances(choices, asked), FINANCE_PAGES);
  useRereading(['invoice', 'payment', 'summary'], invoices, { whenSeen: true });
  const { data: rows, askedAt: at, hasMore, readingOn, failed } = invoices;
  const taxes = rows && sumTaxes(rows);

  // The sums alone: there are thousands of rows. A part of them would pass for the whole the next time.
  const keep = useEffectEvent(() => {
    if (taxes && at && !hasMore) void writeFinancesCache([taxes], name, at);
  });
  useEffect(() => keep(), [rows]);

  const shown = taxes && !(readingOn && kept.data) ? { taxes, at, hasMore } : { ...kept.data, hasMore: false };
  return {
    ...shown,
    reading: invoices.reading || readingOn || !isSettled,
    failed,
    // Quietly: what shows stays until all of it has been read again.
    reload: invoices.reloadQuietly,
  };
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
