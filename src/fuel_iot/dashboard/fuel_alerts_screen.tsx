/*
 * Lists the latest fuel events of the chosen scope, with chips that narrow them to one kind. The
 * chosen kind is part of the load's key and of the request, so a press on a chip leads to another
 * load. Each card takes its sign and colour from the shared looks and opens the page of its
 * vehicle.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { cutAt } from '@/core/state/pages';
import { atLeast, CardText, ChipRow, Empty, LoadedList, RecordCard, Screen, type PickerOption } from '@/kit';

import { listFuelEvents, type FuelEvent } from '../api/monitoring';
import { IOT_GLYPHS } from '../kit';
import { eventName, vehicleLabel } from '../shared/labels';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { EventAmount } from './event_amount';
import { EVENT_LOOKS, eventTime, lookOf } from './event_looks';

/**
 * Serves both as the limit of the request and as the mark for cutAt. The two have to stay equal,
 * or a full list couldn't be told from one that was cut.
 */
const MOST = 200;
/** Of what changes nothing in a tank, such as a low level. */
const OTHER = { glyph: 'info1', color: '#3498db' } as const;

/**
 * A value is sent as event_type just as it stands, and the colours come from EVENT_LOOKS so that a
 * chip matches its cards. Kinds without a chip, such as a low level, are found under "All".
 */
const FILTERS: readonly PickerOption<string>[] = [
  { value: '', label: 'All', color: OTHER.color },
  { value: 'refill', label: 'Refills', color: EVENT_LOOKS.refill.color },
  { value: 'loss', label: 'Losses', color: EVENT_LOOKS.loss.color },
  { value: 'theft', label: 'Theft', color: EVENT_LOOKS.theft.color },
];

/** The latest that happened to the fleet's tanks, of one kind or of all. */
export function FuelAlertsScreen() {
  const t = useT();
  const [type, setType] = useState('');
  const events = cutAt(
    useLoad(useScopeKey(type), () => listFuelEvents({ limit: MOST, event_type: type })),
    MOST,
  );
  // The count is left out until there is data, and atLeast is told whether more events exist than
  // the ones listed.
  return (
    <Screen
      title={t('Fuel alerts')}
      align="start"
      count={events.data && atLeast(events.data.length, events.hasMore)}
      onRefresh={events.reload}
      refreshing={events.loading}
      scroll={false}
    >
      <IotScopeBar onlyClients />
      <ChipRow options={FILTERS} value={type} onChange={setType} />
      <LoadedList
        of={events}
        live
        keyOf={({ id }) => id}
        renderItem={(event) => <EventCard event={event} />}
        empty={<Empty glyph={IOT_GLYPHS.fuel} title={t('No fuel event.')} />}
        withReason
      />
    </Screen>
  );
}

function EventCard({ event }: { event: FuelEvent }) {
  const t = useT();
  const { vindex, tag, event_type, location } = event;
  // One look colours both the sign and the litres. A kind that EVENT_LOOKS doesn't know gets the
  // neutral one, the same blue as the "All" chip.
  const look = lookOf(event_type, OTHER);
  return (
    <View style={styles.place}>
      <RecordCard
        sign={look}
        title={vehicleLabel({ vindex, tag })}
        subtitle={[t(eventName(event_type)), eventTime(event)].filter(Boolean).join(' · ')}
        marks={<EventAmount event={event} color={look.color} levels />}
        onPress={() => navigate('FuelVehicle', { vindex, tag })}
      >
        {location ? <CardText lines={1}>{location}</CardText> : null}
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 10 } });
