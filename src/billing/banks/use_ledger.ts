import { useState } from 'react';

import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';

import {
  askBankOperations,
  getBankSummary,
  getBankSynthesis,
  LEDGER_PAGES,
  type BankOperation,
  type BankPeriod,
  type BankSynthesisReport,
} from '../api/banks';
import { useRereading } from '../shared/use_billing';

/**
 * A bank's operations over a period, and what the server says of all of them at once. They are read on to the last for a
 * search among them, and where the server gives no sums.
 */
export function useLedger(period: BankPeriod, isSearched: boolean) {
  const key = [period.bankid, period.date1, period.date2];
  const [lacksSums, setLacksSums] = useState(false);
  const pages = { ...LEDGER_PAGES, whole: isSearched || lacksSums };
  const operations = usePages(key, (asked) => askBankOperations(period, asked), pages);
  const closing = useLoad(key, () => getBankSummary(period).catch(() => undefined));
  // Only a long ledger needs them: what was read whole is added up here.
  const sums = useLoad<BankSynthesisReport | null>(operations.hasMore ? key : null, (shown) =>
    getBankSynthesis(period, shown),
  );
  const hasNone = !sums.reading && !sums.data?.count;
  if (hasNone !== lacksSums) setLacksSums(hasNone);
  const parts = [operations, closing, sums];
  useRereading(['bank', 'payment'], {
    reading: operations.reading,
    reloadQuietly: () => parts.forEach((part) => part.reloadQuietly()),
  });

  return {
    ...operations,
    /** The balance at the end of the period, where the server gives it. */
    closing: closing.data,
    /** While there are more operations than were read. Some servers have none, or none that count. */
    sums: sums.data?.count ? sums.data : undefined,
    reload: () => parts.forEach((part) => part.reload()),
    /** After a change of one of them. What the balances and sums are now only the server knows. */
    change(edit: (rows: readonly BankOperation[]) => readonly BankOperation[]) {
      operations.change((rows) => edit(rows).map((row) => ({ ...row, balance: null })));
      closing.change(() => undefined);
      sums.change(() => null);
    },
  };
}
