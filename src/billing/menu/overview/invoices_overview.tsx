import type { ComponentProps, ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import { useKeyName } from '@/core/state/current';
import { Chevron, Panel, Segments, Text, useTones } from '@/kit';

import { listInvoices } from '../../api/invoices';
import { Age } from '../../shared/age';
import { useBillingPrefs } from '../../shared/prefs';
import { TaxesTab } from '../../taxes/taxes_tab';
import { CashTab } from './cash_tab';
import { CustomersSummary, CustomersTab } from './customers_tab';
import { sumOwnInvoices } from './figures';
import { readFigures, readKeptFigures } from './kept_figures';
import { OwnInvoices, OwnSummary } from './own_invoices';
import { useFigures } from './use_figures';

/** How the money stands: of all customers for who bills them, of the own papers for a customer. */
export function InvoicesOverview() {
  return useBillingAccess().isReadOnly ? <OwnOverview /> : <CustomersOverview />;
}

function OwnOverview() {
  const { ownAccountId } = useBillingAccess();
  const known = useFigures('own invoices', { read: async () => sumOwnInvoices(await listInvoices(ownAccountId)) });
  return (
    <Overview of={known} summary={<OwnSummary figures={known.figures} />}>
      <OwnInvoices figures={known.figures} />
    </Overview>
  );
}

const TABS = [
  { value: 'overview', label: 'Overview' },
  { value: 'cash', label: 'Cash¦still to be collected' },
  { value: 'taxes', label: 'Taxes' },
] as const;

function CustomersOverview() {
  const [{ tab = 'overview' }, setPrefs] = useBillingPrefs();
  const owner = useKeyName('customers') ?? '';
  const known = useFigures('customers', { read: () => readFigures(owner), kept: () => readKeptFigures(owner) });
  const { figures } = known;
  return (
    <Overview
      // The taxes are read by themselves, and tell their own age.
      of={tab === 'taxes' ? undefined : known}
      summary={<CustomersSummary figures={figures} />}
      tabs={<Segments options={TABS} value={tab} onChange={(chosen) => setPrefs({ tab: chosen })} />}
    >
      {tab === 'overview' && <CustomersTab figures={figures} />}
      {tab === 'cash' && <CashTab figures={figures} />}
      {tab === 'taxes' && <TaxesTab />}
    </Overview>
  );
}

interface FoldedProps {
  /** How what shows was read, unless that is told below. */
  of?: ComponentProps<typeof Age>;
  /** One line, for when the rest is folded away. */
  summary: ReactNode;
  tabs?: ReactNode;
  children: ReactNode;
}

function Overview({ of: read, summary, tabs, children }: FoldedProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  const [{ expanded = true }, setPrefs, answered] = useBillingPrefs();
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
        {expanded && read?.reading ? (
          <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
        ) : null}
      </Pressable>
      {!answered ? null : expanded ? (
        <View style={styles.body}>
          {tabs}
          {read && <Age {...read} />}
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
