import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { Icon } from '@/core/theme/icon';
import { Button, Empty, PickerButton, PickerSheet, useTones } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';
import { ListPage } from '@/kit/records/list_page';

import { listGprsCustomers } from '../../api/hotline/gprs';
import type { OdoAnomaly } from '../../api/hotline/odometer';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { administered } from '../../shared/administered';
import { AnomalyCard } from './anomaly_card';
import { AnomalySheet } from './anomaly_sheet';
import { figuresOf } from './severity';
import { tagOf, useMonitor, type Monitor } from './use_monitor';

export const HotlineOdoHealthScreen = administered('ODO Health Monitor', OdoHealth);

const FAVOURITE = screenFav('HotlineOdoHealth', {
  label: 'ODO Health Monitor',
  glyph: HOTLINE_GLYPHS.odo,
  color: HOTLINE_COLORS.odo,
});

/** Odometers that part from what the positions say, and their rebuilding. */
function OdoHealth() {
  const t = useT();
  const monitor = useMonitor();
  const { title, of, status } = monitor;
  const [opened, setOpened] = useState<OdoAnomaly>();
  const anomalies = of.data ?? [];

  return (
    <ListPage
      favourite={FAVOURITE}
      title={title}
      subtitle={status ? `${status.healthyCount}/${status.totalVehicles} ${t('healthy')}` : undefined}
      figures={figuresOf(anomalies)}
      of={of}
      filter={{ rows: anomalies, chips: <Analysis monitor={monitor} /> }}
      placeholder={t('Search...')}
      searched={(anomaly) => [tagOf(anomaly), anomaly.anomalyTypeName]}
      keyOf={({ vindex, anomalyTypeName, anomalyStartDate }) => `${vindex} ${anomalyTypeName} ${anomalyStartDate}`}
      renderCard={(anomaly) => <AnomalyCard anomaly={anomaly} monitor={monitor} onPress={() => setOpened(anomaly)} />}
      empty={
        <Empty
          glyph={HOTLINE_GLYPHS.odo}
          title={t('No anomaly')}
          subtitle={t('Run an analysis to scan the fleet odometers.')}
        />
      }
    >
      <AnomalySheet anomaly={opened} monitor={monitor} onClose={() => setOpened(undefined)} />
    </ListPage>
  );
}

const ALL = -1;
const WINDOWS = [7, 15, 30, 60];

const customerOptions = async () => (await listGprsCustomers()).map(({ id, name }) => ({ value: id, label: name }));

/** What the next analysis looks at, and what can be done with all that is listed. */
function Analysis({ monitor }: { monitor: Monitor }) {
  const t = useT();
  const { colors } = useTones();
  const { options, retry } = useChoices(customerOptions);
  const [customer, setCustomer] = useState(ALL);
  const [days, setDays] = useState(7);
  const [choosing, setChoosing] = useState<'customer' | 'days'>();
  const close = () => setChoosing(undefined);
  const fixable = monitor.of.data?.some((anomaly) => anomaly.eligibleForAutoFix);

  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <View style={styles.line}>
        <PickerButton
          name={t('Customer')}
          label={options.find(({ value }) => value === customer)?.label ?? t('All accounts')}
          glyph={HOTLINE_GLYPHS.customer}
          onPress={() => {
            retry();
            setChoosing('customer');
          }}
          style={styles.wide}
        />
        <PickerButton
          name={t('Analysis window')}
          label={`${days} ${t('days')}`}
          glyph="calendar"
          onPress={() => setChoosing('days')}
          style={styles.narrow}
        />
      </View>
      <View style={styles.line}>
        <Button
          title={t('Analyze')}
          icon={<Icon glyph={HOTLINE_GLYPHS.search} size={16} color={colors.primaryText} />}
          busy={monitor.isRunning('analyze')}
          disabled={monitor.busy}
          onPress={() => monitor.analyze({ days, customer })}
          style={styles.wide}
        />
        <Button
          title={t('Fix all')}
          variant="secondary"
          icon={<Icon glyph={HOTLINE_GLYPHS.refresh} size={16} color={colors.text} />}
          busy={monitor.isRunning('fixall')}
          disabled={monitor.busy || !fixable}
          onPress={monitor.rebuildAll}
          style={styles.narrow}
        />
      </View>
      <PickerSheet
        visible={choosing === 'customer'}
        title={t('Customer')}
        options={options}
        value={customer}
        onSelect={setCustomer}
        onClose={close}
        searchable
      />
      <PickerSheet
        visible={choosing === 'days'}
        title={t('Analysis window')}
        options={WINDOWS.map((value) => ({ value, label: `${value} ${t('days')}` }))}
        value={days}
        onSelect={setDays}
        onClose={close}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 8, paddingHorizontal: 12, paddingVertical: 8, borderBottomWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: 'row', gap: 8 },
  wide: { flex: 3, minWidth: 0 },
  narrow: { flex: 2, minWidth: 0 },
});
