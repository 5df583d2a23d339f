/*
 * Shows the state of the fleet, today's refills and losses, the top consumers and the recent
 * events, all taken from a single load. The sections get the loaded figures as props and ask for
 * nothing themselves, so one reload renews the page and the number on the bell together. Events
 * lead on to the page of their vehicle, the bell and "See all" to the list of alerts.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Button, Figure, fmtAmount, LoadedView, Panel, Screen, SectionTitle, Text, useTones } from '@/kit';
import { IconButton } from '@/kit/buttons/icon_button';
import { RankBars } from '@/kit/figures/rank_bars';

import { getFuelDashboard, type FuelDashboardStats, type FuelEvent } from '../api/monitoring';
import { IOT_ACCENT, IOT_COLORS } from '../kit';
import { eventName, vehicleLabel } from '../shared/labels';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { EVENT_LOOKS, eventTime } from './event_looks';
import { EventRow } from './event_row';

/** The fleet's fuel at a glance. */
export function FuelDashboardScreen() {
  const t = useT();
  // The scope is the whole key, so another client means another load. The header is drawn before
  // the answer is there, which is why the bell reads its count with "?.", while the sections wait
  // inside LoadedView.
  const stats = useLoad(useScopeKey(), getFuelDashboard);
  const openAlerts = () => navigate('FuelAlerts');
  return (
    <Screen
      title={t('Fuel Dashboard')}
      align="start"
      onRefresh={stats.reload}
      refreshing={stats.loading}
      actions={
        <IconButton
          glyph="school_bell"
          color={IOT_COLORS.fuel}
          label="Fuel alerts"
          count={stats.data?.alertsCount}
          onPress={openAlerts}
        />
      }
      bar={<IotScopeBar onlyClients />}
      style={styles.page}
    >
      <LoadedView of={stats} withReason>
        {(shown) => (
          <>
            <Fleet stats={shown} />
            <Today stats={shown} />
            {shown.topConsumers.length > 0 && <TopConsumers consumers={shown.topConsumers} />}
            <SectionTitle title={t('Recent events')}>
              <Button title={t('See all')} size="sm" variant="ghost" onPress={openAlerts} />
            </SectionTitle>
            <RecentEvents events={shown.recentEvents} />
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

/**
 * Both numbers are counts of vehicles, so they go without a unit, unlike the volumes of Today.
 */
function Fleet({ stats }: { stats: FuelDashboardStats }) {
  const t = useT();
  const { colors } = useTones();
  const look = { size: 'large', surface: colors.surface, asWritten: true } as const;
  return (
    <>
      <SectionTitle title={t('Fleet')} />
      <View style={styles.pair}>
        <Figure {...look} label="Configured" value={stats.configuredVehicles} glyph="truck_check" color={IOT_ACCENT} />
        <Figure {...look} label="Low fuel" value={stats.lowFuelVehicles} glyph="warning" color={IOT_COLORS.warning} />
      </View>
    </>
  );
}

/**
 * The result is spread into a Figure. A volume of null goes without the unit, so that no "L"
 * follows whatever stands for a missing amount; 0 is a real volume and keeps it.
 */
const litres = (volume: number | null) => ({ value: fmtAmount(volume), unit: volume === null ? undefined : 'L' });

/**
 * Puts the number of events into the name and their litres into the value. A name is a finished
 * text here because it holds a number: 1 gives "1 refill", while 0 and 2 take the plural.
 */
function Today({ stats }: { stats: FuelDashboardStats }) {
  const t = useT();
  const { colors } = useTones();
  const look = { size: 'large', surface: colors.surface, asWritten: true } as const;
  // The order of the props below matters for the losses: the look of a loss is spread first, then
  // its glyph is overridden by that of a theft, so the figure keeps the crimson of a loss.
  const { todayRefillCount, todayRefillVolume, todayLossCount, todayLossVolume } = stats;
  return (
    <>
      <SectionTitle title={t('Today')} />
      <View style={styles.pair}>
        <Figure
          {...look}
          {...EVENT_LOOKS.refill}
          name={`${todayRefillCount} ${t(todayRefillCount === 1 ? 'refill' : 'refills')}`}
          {...litres(todayRefillVolume)}
        />
        <Figure
          {...look}
          {...EVENT_LOOKS.loss}
          glyph={EVENT_LOOKS.theft.glyph}
          name={`${todayLossCount} ${t(todayLossCount === 1 ? 'loss' : 'losses')}`}
          {...litres(todayLossVolume)}
        />
      </View>
    </>
  );
}

/**
 * Mounted only when there are consumers, so that the heading never stands above an empty ranking.
 * Volumes are rounded to whole litres, 12.6 to 13, while null passes through as it is and isn't
 * turned into a 0 by Math.round.
 */
function TopConsumers({ consumers }: { consumers: FuelDashboardStats['topConsumers'] }) {
  const t = useT();
  return (
    <>
      <SectionTitle title={t('Top consumers today')} />
      <Panel style={styles.ranking}>
        <RankBars
          rows={consumers.map(({ tag, vindex, volume }) => ({
            label: vehicleLabel({ vindex, tag }),
            value: volume && Math.round(volume),
          }))}
          unit="L"
        />
      </Panel>
    </>
  );
}

/**
 * Stays in place without events and shows a note instead, as the heading with "See all" above it
 * is drawn in either case. The rows leave out the levels, and EventRow drops those texts that are
 * empty, such as a missing driver.
 */
function RecentEvents({ events }: { events: readonly FuelEvent[] }) {
  const t = useT();
  return (
    <Panel>
      {events.map((event) => (
        <EventRow
          key={event.id}
          event={event}
          title={vehicleLabel(event)}
          texts={[t(eventName(event.event_type)), eventTime(event), event.driver_name]}
          onPress={() => navigate('FuelVehicle', { vindex: event.vindex, tag: event.tag })}
        />
      ))}
      {!events.length && (
        <Text tone="quiet" style={styles.none}>
          {t('No recent fuel event.')}
        </Text>
      )}
    </Panel>
  );
}

const styles = StyleSheet.create({
  page: { gap: 6 },
  pair: { flexDirection: 'row', gap: 12 },
  ranking: { padding: 14 },
  none: { padding: 16, textAlign: 'center' },
});
