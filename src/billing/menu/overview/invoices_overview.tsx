import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import { useKeyName, whileCurrent } from '@/core/state/current';
import { Chevron, OldNotice, Segments, Text, useTones } from '@/kit';
import { Panel } from '@/kit/records/cards';

import { listAllCustomers, type BillingCustomer } from '../../api/customers';
import { listInvoices } from '../../api/invoices';
import { Age } from '../../shared/age';
import { useBillingPrefs } from '../../shared/prefs';
import { TaxesTab } from '../../taxes/taxes_tab';
import { CashTab } from './cash_tab';
import { CustomersSummary, CustomersTab } from './customers_tab';
import { sumCustomers, sumOwnInvoices } from './figures';
import { keepFigures, readKeptFigures } from './kept_figures';
import { OwnInvoices, OwnSummary } from './own_invoices';
import { useFigures } from './use_figures';

interface OverviewProps {
  currency: string;
  onCustomer: (customer: BillingCustomer) => void;
}

/** How the money stands: of all customers for who bills them, of the own papers for a customer. */
export function InvoicesOverview(props: OverviewProps) {
  return useBillingAccess().isReadOnly ? <OwnOverview {...props} /> : <CustomersOverview {...props} />;
}

function OwnOverview({ currency }: OverviewProps) {
  const { ownAccountId } = useBillingAccess();
  const known = useFigures('own invoices', { read: async () => sumOwnInvoices(await listInvoices(ownAccountId)) });
  return (
    <Overview of={known} summary={<OwnSummary figures={known.figures} currency={currency} />}>
      <OwnInvoices figures={known.figures} currency={currency} />
    </Overview>
  );
}

const TABS = [
  { value: 'overview', label: 'Overview' },
  { value: 'cash', label: 'Cash' },
  { value: 'taxes', label: 'Taxes' },
] as const;

function CustomersOverview({ currency, onCustomer }: OverviewProps) {
  const [{ tab = 'overview' }, setPrefs] = useBillingPrefs();
  const owner = useKeyName('customers') ?? '';
  const known = useFigures('customers', {
    read: (at) => readCustomers(owner, at),
    kept: () => readKeptFigures(owner),
  });
  const { figures } = known;
  return (
    <Overview
      of={known}
      // The taxes are read by themselves, and tell their own age.
      apart={tab === 'taxes'}
      summary={<CustomersSummary figures={figures} currency={currency} />}
      tabs={<Segments options={TABS} value={tab} onChange={(chosen) => setPrefs({ tab: chosen })} />}
    >
      {tab === 'overview' && <CustomersTab figures={figures} currency={currency} />}
      {tab === 'cash' && <CashTab figures={figures} currency={currency} onCustomer={onCustomer} />}
      {tab === 'taxes' && <TaxesTab currency={currency} />}
    </Overview>
  );
}

async function readCustomers(owner: string, at: number) {
  const isCurrent = whileCurrent();
  const figures = sumCustomers(await listAllCustomers({ sort: 'balance', dir: 'DESC', acctype: 2, active: 1 }));
  if (isCurrent()) void keepFigures(figures, owner, at);
  return figures;
}

interface FoldedProps {
  of: Omit<ReturnType<typeof useFigures>, 'figures'>;
  /** What shows comes from elsewhere. */
  apart?: boolean;
  /** One line, for when the rest is folded away. */
  summary: ReactNode;
  tabs?: ReactNode;
  children: ReactNode;
}

function Overview({ of: known, apart = false, summary, tabs, children }: FoldedProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  const [{ expanded = true }, setPrefs, answered] = useBillingPrefs();
  const { at, reading, failed, refresh } = known;
  const isFailed = failed !== undefined && !reading;
  return (
    <Panel>
      <Pressable
        accessibilityRole="button"
        aria-expanded={expanded}
        onPress={() => setPrefs({ expanded: !expanded })}
        style={({ pressed }) => [styles.head, pressed && { backgroundColor: colors.surfaceSecondary }]}
      >
        <Chevron dir={expanded ? 'down' : 'right'} size={12} color={quiet} />
        <Text weight="bold" style={styles.title}>
          {t('Overview')}
        </Text>
        {expanded && reading && !apart ? (
          <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
        ) : null}
      </Pressable>
      {!answered ? null : expanded ? (
        <View style={styles.body}>
          {tabs}
          {at && !apart ? <Age at={at} reading={reading} /> : null}
          {isFailed && !apart ? <OldNotice failed={failed} onRetry={refresh} /> : null}
          {children}
        </View>
      ) : (
        <View style={styles.body}>{summary}</View>
      )}
    </Panel>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, paddingHorizontal: 14 },
  title: { flex: 1 },
  body: { paddingHorizontal: 14, paddingBottom: 14, gap: 12 },
});
