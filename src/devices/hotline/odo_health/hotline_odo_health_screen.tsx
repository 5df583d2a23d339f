/*
 * Lists the odometer anomalies, lets an administrator run an analysis and starts rebuilds. One
 * monitor, created here, is passed to the bar, the cards and the sheet, so they agree on what is
 * listed and what is running. Analysing replaces the listed rows, and refreshing goes back to the
 * open anomalies. The sheet follows a state of its own, apart from the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, ChoiceButton, Empty, ListPage, useTones } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';
import { administered } from '@/kit/pages/administered';

import { listGprsCustomers } from '../../api/hotline/gprs';
import type { OdoAnomaly } from '../../api/hotline/odometer';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { CustomerButton, useCustomerChoice } from '../../shared/customer_choice';
import { AnomalyCard } from './anomaly_card';
import { AnomalySheet } from './anomaly_sheet';
import { figuresOf } from './severity';
import { tagOf, useMonitor, type Monitor } from './use_monitor';

/**
 * Works above the declaration of OdoHealth because function declarations are hoisted; as a const
 * arrow function it would not yet exist when this line runs.
 */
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
  // Holds the anomaly itself, not its key, so the sheet keeps its content when the list reloads or
  // drops that row.
  const [opened, setOpened] = useState<OdoAnomaly>();
  const anomalies = of.data ?? [];

  // The key joins the vehicle, the type and the start, since one vehicle can have several
  // anomalies. The count of healthy vehicles has no place until an analysis has fetched it.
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

/**
 * In days. The window chosen at first, 7, has to be one of these for the button to show its name.
 */
const WINDOWS = [7, 15, 30, 60];

/** What the next analysis looks at, and what can be done with all that is listed. */
function Analysis({ monitor }: { monitor: Monitor }) {
  const t = useT();
  const { colors } = useTones();
  // The choice takes effect with the next analysis; changing it does not filter the rows already
  // listed.
  const customer = useCustomerChoice(listGprsCustomers);
  const [days, setDays] = useState(7);
  const inDays = (count: number) => `${count} ${t('days')}`;
  // Undefined until there is data, which disables the button just as a list without fixable
  // anomalies does. The rows merely decide whether it can be pressed: rebuildAll is given neither
  // them nor the customer and days chosen here.
  const fixable = monitor.of.data?.some((anomaly) => anomaly.eligibleForAutoFix);

  // Both buttons are disabled while something runs, a single rebuild included, but each turns busy
  // for its own key alone. Those keys are plain strings that must match the ones in useMonitor,
  // and the compiler would not notice a difference.
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <View style={styles.line}>
        <View style={styles.wide}>
          <CustomerButton of={customer} />
        </View>
        <View style={styles.narrow}>
          <ChoiceButton
            label="Analysis window"
            glyph="calendar"
            options={WINDOWS.map((value) => ({ value, name: inDays(value) }))}
            value={days}
            onChange={setDays}
          />
        </View>
      </View>
      <View style={styles.line}>
        <Button
          title={t('Analyze')}
          icon={<Icon glyph={HOTLINE_GLYPHS.search} size={16} color={colors.primaryText} />}
          busy={monitor.isRunning('analyze')}
          disabled={monitor.busy}
          onPress={() => monitor.analyze({ days, customer: customer.id })}
          style={styles.action}
        />
        <Button
          title={t('Fix all')}
          variant="secondary"
          icon={<Icon glyph={HOTLINE_GLYPHS.refresh} size={16} color={colors.text} />}
          busy={monitor.isRunning('fixall')}
          disabled={monitor.busy || !fixable}
          onPress={monitor.rebuildAll}
          style={styles.action}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 8, paddingHorizontal: 12, paddingVertical: 8, borderBottomWidth: StyleSheet.hairlineWidth },
  line: { flexDirection: 'row', gap: 8 },
  wide: { flex: 3, minWidth: 0, flexDirection: 'row' },
  narrow: { flex: 2, minWidth: 0, flexDirection: 'row' },
  action: { flex: 1, minWidth: 0, paddingHorizontal: 8 },
});
