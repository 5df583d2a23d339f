/*
 * Lists the fuel events with figures, type chips and a text search, and lets the user review or
 * delete each one. The type and the searched text go to `useFuelLog`, which loads the newest
 * events and, for a few vehicles named in the search, older ones too. The screen narrows the
 * newest by text itself and appends the older ones as they come. Both writes run through
 * `useWrite` and then edit the held lists, so the result shows without waiting for a new reading.
 */
import { useState } from 'react';

import { fill, useT } from '@/core/i18n';
import { removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { useWrite } from '@/core/state/write';
import { finder } from '@/core/text/finder';
import { ChipRow, Empty, ListPage, UI_GLYPHS } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import {
  deleteFuelEvent,
  FUEL_EVENT_TYPES,
  listFuelEvents,
  validateFuelEvent,
  type FuelEvent,
} from '../api/monitoring';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { eventName, vehicleLabel } from '../shared/labels';
import { IotScopeBar } from '../shared/scope_bar';
import { EventCard, eventColor } from './event_card';
import { MOST, useFuelLog } from './use_fuel_log';

export function FuelLogScreen() {
  const t = useT();
  const title = t('Fuel log');
  // The empty text stands for all types and is also the value of the "All" chip.
  const [type, setType] = useState('');
  const { wanted, field } = useSearch();
  const loaded = useFuelLog(type, wanted);
  const { write, running } = useWrite({ parallel: true });
  const events = loaded.data ?? [];
  const refills = events.filter(({ event_type }) => event_type === 'refill').length;
  // A theft counts as a loss. All three figures are taken from `events`, before the text search
  // and without the older events, so typing in the search field doesn't move them.
  const losses = events.filter(({ event_type }) => event_type === 'loss' || event_type === 'theft').length;
  const unseen = events.filter(({ validated }) => validated !== 1).length;
  const isFound = finder(wanted);
  // The raw type and its translated name are both searched, so either word finds the event.
  const found = events.filter((event) =>
    isFound(vehicleLabel(event), event.event_type, t(eventName(event.event_type)), event.location),
  );

  const types = FUEL_EVENT_TYPES.map((one) => ({
    value: String(one),
    name: t(eventName(one)),
    color: eventColor(one),
  }));
  // `key` must be built just as in `running.includes(...)` below, or the card's buttons would stay
  // enabled while its event is being written.
  const options = (event: FuelEvent) => ({
    key: String(event.id),
    about: vehicleLabel(event),
    title,
    refused: 'Failed' as const,
  });
  // Among those of its vehicle and type, an old event is not pushed out of the list by new ones.
  const find = async ({ id, vindex, event_type }: FuelEvent) =>
    (await listFuelEvents({ limit: MOST, vindex, event_type })).find((event) => event.id === id);
  // The second function tells whether the work is still undone, which for a review means that the
  // event isn't marked yet. An event that can't be found gives `undefined !== 1`, so it counts as
  // not reviewed.
  const validate = (event: FuelEvent) =>
    removeRecord(
      () => validateFuelEvent(event.id),
      async () => (await find(event))?.validated !== 1,
    );
  // Here the event itself is the answer: if found, it is still there; `undefined` means that it is
  // gone, even if the server refused the deletion.
  const remove = (event: FuelEvent) =>
    removeRecord(
      () => deleteFuelEvent(event.id),
      () => find(event),
    );
  const review = (event: FuelEvent) =>
    write(() => validate(event), {
      ...options(event),
      // `change` runs this over the newest and the older list alike, so it works wherever the
      // event came from. Only the matching event is copied; the others stay the same objects.
      done: () =>
        loaded.change((all) => all.map((other) => (other.id === event.id ? { ...other, validated: 1 } : other))),
    });
  const askToDelete = (event: FuelEvent) =>
    write(() => remove(event), {
      ...options(event),
      ask: {
        title: t('Delete the event'),
        text: [
          `${vehicleLabel(event)} — ${t(eventName(event.event_type))}`,
          t('This removes it for good; the engine will not detect it again.'),
        ].join('\n\n'),
        accept: t('Delete'),
        danger: true,
      },
      ended: loaded.reloadQuietly,
      // Dropping a row leaves `hasMore` as it was: 300 events cut to 299 still count as the top of
      // a longer list.
      done: () => loaded.change((all) => all.filter(({ id }) => id !== event.id)),
    });

  // Two empty states are told apart: events are held but none matches, or none are held at all. In
  // the first, the title names the limit of 300 unless the search was complete.
  return (
    <ListPage
      favourite={makeFav('FuelLog')}
      title={title}
      subtitle={(shown, more) => `${shown}/${events.length}${more}`}
      bar={<IotScopeBar />}
      figures={[
        { label: 'Refills', value: refills, color: IOT_COLORS.good },
        { label: 'Losses', value: losses, color: losses ? IOT_COLORS.bad : undefined },
        { label: 'To review', value: unseen, color: unseen ? IOT_COLORS.warning : undefined },
      ]}
      of={loaded}
      filter={{
        rows: [...found, ...loaded.older],
        chips: <ChipRow options={[{ value: '', label: 'All' }, ...types]} value={type} onChange={setType} />,
      }}
      placeholder={t('Plate, type or place...')}
      live
      search={field}
      renderCard={(event) => (
        <EventCard
          event={event}
          busy={running.includes(String(event.id))}
          onReview={() => review(event)}
          onDelete={() => askToDelete(event)}
        />
      )}
      empty={
        events.length ? (
          <Empty
            glyph={UI_GLYPHS.search}
            title={loaded.isWhole ? undefined : fill(t('Nothing among the newest {0}'), MOST)}
          />
        ) : (
          <Empty
            glyph={IOT_GLYPHS.journal}
            title={t('No event')}
            subtitle={t('The engine has recorded no fuel event over this filter.')}
          />
        )
      }
    />
  );
}
