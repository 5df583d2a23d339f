import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { CardText, Empty, ListPage, RecordCard } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { listEvents } from '../api/accessories';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../kit';
import { ChoiceBar } from '../shared/choice_bar';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { iotVehicleOptions, useVehicleChoice, VehicleButton } from '../shared/vehicle_choice';
import { listedEvents, type ListedEvent } from './listed';
import { LiveSwitch } from './live_switch';

const POLL_EVERY = 5000;

/** What the accessories report, as it comes in. */
export function IotEventsScreen() {
  const t = useT();
  const vehicle = useVehicleChoice(iotVehicleOptions);
  const { vindex = null } = vehicle;
  const loaded = useLoad(
    useScopeKey(vindex),
    async (shown: ListedEvent[] | undefined) => listedEvents(await listEvents(vindex ?? 0), shown),
    // Whoever has switched "live" off reads in peace.
    { once: true },
  );
  const [isLive, setLive] = useState(true);
  usePoll(loaded, POLL_EVERY, !isLive);
  const events = loaded.data ?? [];
  const names = new Map(vindex ? [] : vehicle.options.map(({ value, name }) => [value, name]));
  const nameOf = (event: ListedEvent) => names.get(event.vindex) ?? '';

  return (
    <ListPage
      title={t('Live events')}
      subtitle={vehicle.name || t('All vehicles')}
      favourite={makeFav('IotEvents')}
      actions={<LiveSwitch on={isLive} onChange={setLive} />}
      bar={
        <>
          <IotScopeBar />
          <ChoiceBar>
            <VehicleButton of={vehicle} none={t('All vehicles')} offersNone />
          </ChoiceBar>
        </>
      }
      figures={[
        { label: 'Events', value: events.length, color: IOT_ACCENT },
        { label: 'Models', value: new Set(events.map(({ model }) => model)).size, color: IOT_COLORS.blue },
        { label: 'Simulated', value: events.filter(({ simulated }) => simulated).length, color: IOT_COLORS.simulated },
      ]}
      of={loaded}
      placeholder={t('Event, model or value...')}
      searched={(event) => [event.searched, nameOf(event)]}
      renderCard={(event) => <EventCard event={event} vehicle={nameOf(event)} />}
      keyOf={({ id }) => id}
      live
      empty={
        <Empty
          glyph={IOT_GLYPHS.event}
          title={t('Nothing on the bus')}
          subtitle={t('The bus is a server memory: it starts empty after a restart.')}
        />
      }
    />
  );
}

/** `vehicle`: its name, where the list has those of several. */
function EventCard({ event, vehicle }: { event: ListedEvent; vehicle: string }) {
  const t = useT();
  const { event_id, at, model, deviceid, channel, values, simulated } = event;
  const source = [vehicle, model, deviceid, channel && `ch ${channel}`].filter(Boolean).join(' · ');
  return (
    <RecordCard
      title={event_id}
      subtitle={at}
      sign={{ glyph: IOT_GLYPHS.event, color: simulated ? IOT_COLORS.simulated : IOT_ACCENT }}
      pill={simulated ? { title: t('Simulated'), color: IOT_COLORS.simulated } : undefined}
    >
      {source ? <CardText lines={1}>{source}</CardText> : null}
      {values ? <CardText lines={3}>{values}</CardText> : null}
    </RecordCard>
  );
}
