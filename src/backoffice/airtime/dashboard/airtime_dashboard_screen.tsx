import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Empty, fmtAmount, LoadedList, Screen, StatBand, TabBar, Text, TONES } from '@/kit';

import { getBatchStatus } from '../../api/airtime/figures';
import { listAirtimeCustomers, type AirtimeRefill } from '../../api/airtime/refills';
import { RefillSheet } from './refill_sheet';
import { RefillSummary } from './refill_summary';

const TABS = [
  { value: 'pending', label: 'Pending', count: 'pending_count', color: TONES.amber },
  { value: 'completed', label: 'Completed', count: 'month_success_count', color: TONES.darkGreen },
  { value: 'failed', label: 'Failed', count: 'failed_count', color: TONES.red },
] as const;

export function AirtimeDashboardScreen({ route }: ScreenProps<'AirtimeDashboard'>) {
  const t = useT();
  if (route.params.customerid > 0) return <Dashboard {...route.params} />;
  return (
    <Screen title={t('Airtime')} align="start" scroll={false}>
      <Empty title={t('Pick a customer')} />
    </Screen>
  );
}

/** How one account's refills stand; the queue is where they are worked on. */
function Dashboard({ customerid, name }: ScreenProps<'AirtimeDashboard'>['route']['params']) {
  const t = useT();
  const status = useLoad(customerid, () => getBatchStatus(customerid));
  useReloadOnFocus(status);
  // A link tells no more than the account's id.
  const customers = useLoad(name ? null : 'customers', () => listAirtimeCustomers());
  const [tab, setTab] = useState<(typeof TABS)[number]>(TABS[0]);
  const [opened, setOpened] = useState<AirtimeRefill>();

  const stats = status.data?.stats;
  const rows = status.data?.[tab.value];
  const count = stats?.[tab.count] ?? 0;
  const known = name || customers.data?.find(({ id }) => id === customerid)?.name;

  return (
    <Screen
      title={t('Airtime')}
      subtitle={known || `#${customerid}`}
      align="start"
      onRefresh={status.reload}
      refreshing={status.loading}
      scroll={false}
    >
      <StatBand
        items={[
          { label: 'Pending', value: fmtAmount(stats?.pending_amount), color: TONES.amber },
          { label: 'Today', value: fmtAmount(stats?.today_success_amount), color: TONES.darkGreen },
          { label: 'This month', value: fmtAmount(stats?.month_success_amount) },
          { label: 'Failed', value: stats?.failed_count ?? '—', color: stats?.failed_count ? TONES.red : undefined },
        ]}
      />
      <TabBar
        tabs={TABS.map((one) => ({
          value: one.value,
          name: stats?.[one.count] ? `${t(one.label)} (${stats[one.count]})` : t(one.label),
        }))}
        value={tab.value}
        onChange={(value) => setTab(TABS.find((one) => one.value === value) ?? TABS[0])}
      />
      <LoadedList
        of={{ ...status, data: rows }}
        cards
        keyOf={({ id }) => id}
        narrowedBy={tab.value}
        renderItem={(refill) => <RefillSummary refill={refill} color={tab.color} onPress={() => setOpened(refill)} />}
        footer={
          rows && rows.length > 0 && rows.length < count ? (
            <Text variant="caption" tone="quiet" style={styles.more}>
              {`${rows.length} / ${count}`}
            </Text>
          ) : undefined
        }
        empty={
          <Empty
            title={t('Nothing here')}
            subtitle={t(tab.value === 'pending' ? 'No refill waiting for this customer.' : 'No entry in this list.')}
          />
        }
        withReason
      />
      {opened && <RefillSheet refill={opened} onClose={() => setOpened(undefined)} />}
    </Screen>
  );
}

const styles = StyleSheet.create({ more: { textAlign: 'center', padding: 16 } });
