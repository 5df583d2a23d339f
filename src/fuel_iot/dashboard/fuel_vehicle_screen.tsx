/*
 * Shows the consumption of one vehicle over two weeks and its latest fuel events. Days and events
 * are read together and kept as one result, from which the totals, the note on their reach, the
 * chart and the list are all drawn. The name comes from the route or from that result, and a
 * further list is read only when neither has it.
 */
import { StyleSheet, View } from 'react-native';

import { fill, useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useStore } from '@/core/state/store';
import { addDays, formatDate, today } from '@/core/time/days';
import { fleetNow, fleetZone } from '@/core/time/fleet_clock';
import { useVehicleName } from '@/fleet/shared/vehicle_name';
import { Block, Empty, fmtAmount, fmtDay, LoadedList, Screen, SectionTitle, StatBand, Text, useTones } from '@/kit';
import { BarChart } from '@/kit/figures/charts';
import { Sign } from '@/kit/look/sign';

import { getDailyFuelStats, listFuelEvents, type DailyFuelStat, type FuelEvent } from '../api/monitoring';
import { IOT_ACCENT, IOT_GLYPHS } from '../kit';
import { dayLabel, eventName } from '../shared/labels';
import { IotClientLine } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { loadSelectableVehicles } from '../shared/vehicle_choice';
import { EVENT_LOOKS, eventTime } from './event_looks';
import { EventRow } from './event_row';
import { totalsOf } from './fuel_totals';

/**
 * The texts "Consumption 14d" and "Daily consumption (14d)" below spell this number out, so they
 * have to change with it.
 */
const DAYS = 14;
const MOST_EVENTS = 100;

/**
 * Both requests must succeed: if one fails, Promise.all fails the whole load, and no totals are
 * shown that rest on half of the data.
 */
async function readFuel(vindex: number) {
  // Today is one of the days, hence the 1: on the 20th, 1 - 14 goes back 13 days to the 7th, and
  // the 7th to the 20th are 14 days.
  const firstDay = formatDate(addDays(fleetNow(), 1 - DAYS));
  const [days, events] = await Promise.all([
    getDailyFuelStats({ vindex, firstDay, lastDay: today() }),
    listFuelEvents({ vindex, limit: MOST_EVENTS }),
  ]);
  return { days, events };
}

/** What one vehicle used, was given and lost. */
export function FuelVehicleScreen({ route }: ScreenProps<'FuelVehicle'>) {
  const t = useT();
  // A missing or unreadable number becomes 0, which stands for no vehicle: the load then gets null
  // in place of a key, and the page says so instead of listing events.
  const vindex = Number(route.params?.vindex) || 0;
  const zone = useStore(fleetZone);
  // The zone is in the key because the first and last day depend on the fleet's clock; another
  // zone asks for other days.
  const fuel = useLoad(useScopeKey(vindex ? [vindex, zone] : null), () => readFuel(vindex));
  // A client's vehicle is not in the fleet, but its events have its name, or else the list of his vehicles.
  const told = useVehicleName(route.params) || fuel.data?.events[0]?.tag || fuel.data?.days[0]?.tag;
  // Waits for the fuel data, since only then is it clear that neither an event nor a day brings a
  // name. Once a name is told, the key is null again.
  const theirs = useLoad(useScopeKey(fuel.data && !told ? 'names' : null), loadSelectableVehicles, { once: true });
  // Compares strictly, which works because vindex was made a number above.
  const name = told || theirs.data?.find(({ value }) => value === vindex)?.name;
  return (
    <Screen
      title={name || t('Vehicle')}
      sign={<Sign glyph={EVENT_LOOKS.refill.glyph} color={IOT_ACCENT} size={28} />}
      onRefresh={fuel.reload}
      refreshing={fuel.loading}
      bar={
        <>
          <IotClientLine />
          {fuel.data && <Totals {...fuel.data} />}
          {fuel.data && <Since events={fuel.data.events} />}
        </>
      }
      scroll={false}
    >
      {vindex ? (
        <LoadedList
          of={{ ...fuel, data: fuel.data?.events }}
          keyOf={({ id }) => id}
          renderItem={(event) => (
            <EventRow
              event={event}
              title={t(eventName(event.event_type))}
              texts={[eventTime(event), event.location]}
              levels
            />
          )}
          header={fuel.data && <Consumption days={fuel.data.days} />}
          empty={<Empty glyph={IOT_GLYPHS.fuel} title={t('No fuel event.')} />}
          withReason
        />
      ) : (
        <Empty title={t('No vehicle')} />
      )}
    </Screen>
  );
}

interface FuelProps {
  days: readonly DailyFuelStat[];
  events: readonly FuelEvent[];
}

/**
 * Stands in the bar, outside the list, so it stays in view while the events scroll. The value is
 * the number of events and the litres go into the name, as in "Losses (40 L)" with the value 2.
 */
function Totals({ days, events }: FuelProps) {
  const t = useT();
  const { used, refills, losses } = totalsOf(days, events);
  const withLitres = (label: TextKey, litres: number) => `${t(label)} (${fmtAmount(litres, { unit: 'L' })})`;
  return (
    <StatBand
      items={[
        { label: 'Consumption 14d', value: fmtAmount(used, { unit: 'L' }) },
        { name: withLitres('Refills', refills.litres), value: refills.count, color: EVENT_LOOKS.refill.color },
        { name: withLitres('Losses', losses.litres), value: losses.count, color: EVENT_LOOKS.loss.color },
      ]}
    />
  );
}

/** The events reach back as far as their number allows, not two weeks as the consumption does. */
function Since({ events }: Pick<FuelProps, 'events'>) {
  const t = useT();
  const { colors } = useTones();
  // Sorts a new array made by map, so the loaded events keep their order. The times are compared
  // as texts, which puts the oldest first as long as they begin with the year, then month and day.
  // Without events the result is undefined and no note is drawn.
  const oldest = events.map(({ event_time }) => event_time).sort()[0];
  return oldest ? (
    <Text variant="note" tone="quiet" style={[styles.since, { backgroundColor: colors.surface }]}>
      {`${t('Refills')}, ${t('Losses')}: ${fill(t('since {0}'), fmtDay(oldest))}`}
    </Text>
  ) : null;
}

/**
 * Given to the list as its header, so it scrolls away with the events. It also holds their
 * heading, which is why it is drawn even when there are no days for the chart.
 */
function Consumption({ days }: Pick<FuelProps, 'days'>) {
  const t = useT();
  // Kept as the untranslated key: the block's title is translated here, while the chart is handed
  // the key itself.
  const title = 'Daily consumption (14d)';
  return (
    <View style={styles.header}>
      <Block title={t(title)}>
        {days.length > 0 ? (
          <BarChart
            label={title}
            series={[{ values: days.map((day) => day.total_consumption) }]}
            labels={days.map((day) => dayLabel(day.stat_date))}
            format={(litres) => fmtAmount(litres)}
            showValues
          />
        ) : (
          <Text tone="quiet">{t('No consumption data.')}</Text>
        )}
      </Block>
      <SectionTitle title={t('Fuel events')} />
    </View>
  );
}

const styles = StyleSheet.create({
  since: { paddingHorizontal: 12, paddingVertical: 6, textAlign: 'center' },
  header: { padding: 12, gap: 8 },
});
