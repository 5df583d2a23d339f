import { integer, isRecord, list, text, type Row } from '@/core/server/read';
import { storedRecord, useStored } from '@/core/state/stored_record';
import { formatDate, readDate } from '@/core/time/days';

import type { FinanceFilter, FinanceView } from '../api/finances';

/** What was chosen on the billing pages; a part that was never chosen is missing. */
export interface BillingPrefs {
  tab?: (typeof TABS)[number];
  expanded?: boolean;
  taxFilter?: FinanceFilter;
  taxViewType?: FinanceView;
  /** 1 or 0 for each method in turn. */
  taxModes?: readonly number[];
  /** The first and the last day: "YYYY-MM-DD". */
  taxDate1?: string;
  taxDate2?: string;
  /** Which bank the last payment of each method went to. */
  payBanks?: Readonly<Record<number, number>>;
}

const TABS = ['overview', 'cash', 'taxes'] as const;
const FILTERS: readonly FinanceFilter[] = ['all', 'fiscal', 'private', 'hidden'];
const VIEWS: readonly FinanceView[] = ['payments', 'declarations'];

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

const readPrefs = (row: Row): BillingPrefs => ({
  tab: TABS.find((tab) => tab === row.tab),
  expanded: typeof row.expanded === 'boolean' ? row.expanded : undefined,
  taxFilter: FILTERS.find((filter) => filter === row.taxFilter),
  taxViewType: VIEWS.find((view) => view === row.taxViewType),
  taxModes: readModes(list(row.taxModes)),
  taxDate1: readDay(row.taxDate1),
  taxDate2: readDay(row.taxDate2),
  payBanks: isRecord(row.payBanks) ? readBanks(row.payBanks) : undefined,
});

const readModes = (modes: readonly unknown[]) =>
  modes.length === 5 ? modes.map((mode) => (mode === 0 ? 0 : 1)) : undefined;

const readBanks = (banks: Row) =>
  Object.fromEntries(Object.entries(banks).map(([method, bankid]) => [method, integer(bankid)]));

function readDay(value: unknown) {
  const day = readDate(text(value));
  return day && formatDate(day);
}
