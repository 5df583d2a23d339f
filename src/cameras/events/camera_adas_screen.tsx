/*
 * Shows what one vehicle's cameras noticed on one day, as figures, a list and a sheet for the
 * event pressed. The vehicle and the day together key the request, so another day brings its own
 * rows, and the figures and the list read the same pages. A pressed card hands its event up to the
 * day's state, from which the sheet is drawn until closing clears it.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages, type Pages } from '@/core/state/pages';
import { Icon } from '@/core/theme/icon';
import { formatDate, startOf, today } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import { useOpening } from '@/core/time/opening';
import { getCameraEvents, type CameraEvent } from '@/fleet/api/cameras';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { atLeast, countOf, Empty, LoadedList, Look, Screen, StatBand, TONES } from '@/kit';
import { useAskMoment } from '@/kit/fields/dates';

import { CameraTabs } from '../frame/camera_tabs';
import { DayButton, writeDay } from '../frame/day_button';
import { CAMERA_COLORS } from '../kit';
import type { CameraTabParams } from '../route_params';
import { EventCard } from './event_card';
import { EventSheet } from './event_sheet';
import { countEvents } from './rules';

/**
 * Made once outside the components, so `Look` gets the same object at each render.
 */
const LOOK = { accent: CAMERA_COLORS.events, glyph: 'school_bell' } as const;
/**
 * Asked for at a time. On a day with more events, figures counted from the rows are only a lower
 * bound.
 */
const MOST_EVENTS = 500;
/** They have no id, and today's shift as new ones come. */
const nameOf = (event: CameraEvent) => JSON.stringify(event);

/** What a vehicle's road and driver cameras noticed on one day. */
export function CameraAdasScreen({ route }: ScreenProps<'CameraAdas'>) {
  const { vindex, imei, channels } = route.params ?? {};
  const tag = useVehicleName(route.params);
  // Compares with undefined, so a `vindex` of 0 still counts as a vehicle. It stands after the
  // name's hook, which has to run at each render.
  if (vindex === undefined || tag === undefined) return <UnknownVehicle />;
  // The key makes a change of vehicle start afresh, without the day chosen or the event opened for
  // the last one.
  return (
    <Look value={LOOK}>
      <DayEvents key={vindex} {...{ vindex, tag, imei, channels }} />
    </Look>
  );
}

function DayEvents(params: CameraTabParams & { vindex: number }) {
  const { vindex, tag } = params;
  const t = useT();
  const askMoment = useAskMoment();
  const firstDay = useOpening(today);
  const [chosen, setDay] = useState<string>();
  // Until the user picks a day, the one the screen opened with holds.
  const day = chosen ?? firstDay;
  const [opened, setOpened] = useState<CameraEvent>();
  const events = usePages(
    [vindex, day],
    async ({ start, limit }) => {
      // The day is both start and end of the range. A total of 0 is handed on as undefined, not as
      // a known count.
      const { total, rows } = await getCameraEvents(vindex, day, day, start, limit);
      return { rows, total: total || undefined };
    },
    { size: MOST_EVENTS, keyOf: nameOf },
  );

  // Leaving the picker without a choice changes nothing. Picking the day already shown would leave
  // the request's key as it is and fetch nothing, so that case reloads instead; this is also how a
  // failed day is tried again.
  const chooseDay = async () => {
    const picked = await askMoment({ mode: 'date', title: t('Date'), value: startOf(day), latest: fleetNow() });
    if (!picked) return;
    if (formatDate(picked) === day) events.reload();
    else setDay(formatDate(picked));
  };

  return (
    <Screen
      title={<VehicleTitle tag={tag} lines={1} />}
      sign={<Icon name={LOOK.glyph} size={18} color={LOOK.accent} />}
      actions={<DayButton day={day} accent={LOOK.accent} onPress={chooseDay} />}
      bar={<CameraTabs current="CameraAdas" params={params} />}
      scroll={false}
    >
      <Counters events={events} />
      <LoadedList
        key={day}
        of={events}
        keyOf={nameOf}
        live
        renderItem={(event) => <EventCard event={event} onOpen={setOpened} />}
        empty={<Empty title="Aucun evenement ADAS/DMS" subtitle={writeDay(day)} />}
        failure={t('Cannot contact server.')}
      />
      <EventSheet event={opened} onClose={() => setOpened(undefined)} />
    </Screen>
  );
}

/** A day that could not be read has no figures: a zero would say that nothing happened. */
function Counters({ events }: { events: Pages<CameraEvent> }) {
  // Without data both counted figures are dashes, while an empty day gives 0. With 500 collisions
  // loaded out of 612 events, the critical figure reads "500+".
  const { data, hasMore } = events;
  const counts = data && countEvents(data);
  return (
    <StatBand
      items={[
        { label: 'Events', value: countOf(events) },
        { label: 'Critical', value: atLeast(counts?.critical ?? '—', hasMore), color: TONES.red },
        { label: 'With media', value: atLeast(counts?.withMedia ?? '—', hasMore), color: CAMERA_COLORS.events },
      ]}
    />
  );
}
