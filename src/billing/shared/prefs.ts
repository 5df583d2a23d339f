import { fields, integer, isRecord, list, text, type Row } from '@/core/server/read';
import { storedRecord, useStored } from '@/core/state/stored_record';
import { formatDate, readDate } from '@/core/time/days';

import type { FinanceFilter, FinanceView } from '../api/finances';

const TABS = ['overview', 'cash', 'taxes'] as const;
const FILTERS: readonly FinanceFilter[] = ['all', 'fiscal', 'private', 'hidden'];
const VIEWS: readonly FinanceView[] = ['payments', 'declarations'];

/** What was chosen on the billing pages; a part that was never chosen is missing. */
export type BillingPrefs = ReturnType<typeof readPrefs>;
const readPrefs = fields({
  tab: (value) => TABS.find((tab) => tab === value),
  expanded: (value) => (typeof value === 'boolean' ? value : undefined),
  taxFilter: (value) => FILTERS.find((filter) => filter === value),
  taxViewType: (value) => VIEWS.find((view) => view === value),
  /** 1 or 0 for each method in turn. */
  taxModes: readModes,
  /** The first and the last day: "YYYY-MM-DD". */
  taxDate1: readDay,
  taxDate2: readDay,
  /** Which bank the last payment of each method went to. */
  payBanks: readBanks,
});

function readModes(value: unknown): readonly number[] | undefined {
  const modes = list(value);
  return modes.length === 5 ? modes.map((mode) => (mode === 0 ? 0 : 1)) : undefined;
}

function readDay(value: unknown) {
  const day = readDate(text(value));
  return day && formatDate(day);
}

function readBanks(value: unknown): Readonly<Record<number, number>> | undefined {
  if (!isRecord(value)) return undefined;
  return Object.fromEntries(Object.entries(value).map(([method, bankid]) => [method, integer(bankid)]));
}

/** Of the device, whoever signs in. It is kept as it was read, since it may hold more than is known here. */
const stored = storedRecord<Row>('@invoices/cache/uiPrefs/v1', {
  read: (json) => (isRecord(json) ? json : undefined),
  missing: {},
});

/** The choices, how to set some of them, and whether the device has answered: until then none is known. */
export function useBillingPrefs() {
  const [row, change, answered] = useStored(stored);
  const setPrefs = (chosen: BillingPrefs) => void change((last) => ({ ...last, ...chosen }));
  return [readPrefs(row), setPrefs, answered] as const;
}
