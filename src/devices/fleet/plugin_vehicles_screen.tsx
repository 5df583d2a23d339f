/*
 * Pages through the vehicles of the managed accounts and opens the setup wizard for the one
 * pressed. Account, status and search text are all applied by the server, and the loaded rows are
 * shown unfiltered. A change of any of the three therefore starts another list, whose pages are
 * then read piece by piece.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { ChoiceButton, ChoiceRow, countOf, Empty, fmtAmount, ListPage, TONES, type PickerOption } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { listFleetCustomers, listFleetVehicles } from '../api/trackers/fleet';
import { DEV_ACCENT, DEV_GLYPHS } from '../kit';
import { ALL, CustomerButton, useCustomerChoice } from '../shared/customer_choice';
import { DeviceCard } from './device_card';

/**
 * The size also matters for the total: if the server gives no count, `totalOf` takes a page
 * shorter than this for the whole list, but can't tell from a full one.
 */
const PAGE_SIZE = 300;

/**
 * The values go to the server as they are, so they must stay those that `FleetFilter` describes
 * for `actived`.
 */
const STATES = [
  { value: -1, label: 'All' },
  { value: 1, label: 'Actived' },
  { value: 0, label: 'Disabled' },
] satisfies readonly PickerOption<number>[];

/** The installer's way to a vehicle's tracker, whichever of the managed accounts it belongs to. */
export function PluginVehiclesScreen({ navigation }: ScreenProps<'PluginVehicles'>) {
  const t = useT();
  const customer = useCustomerChoice(listFleetCustomers);
  const [actived, setActived] = useState(-1);
  const search = useSearch();
  // Whatever the read uses besides the page has to stand in the key as well; a filter missing
  // there would leave the old rows on screen after a change. `keyOf` tells the rows apart by
  // vehicle id.
  const devices = usePages(
    [customer.id, actived, search.wanted],
    ({ start, limit }) => listFleetVehicles({ customer: customer.id, actived, query: search.wanted, start, limit }),
    { size: PAGE_SIZE, keyOf: ({ id }) => id },
  );
  useReloadOnFocus(devices);

  const loaded = devices.data ?? [];
  // Where no total is known, the rows loaded so far stand in for it, so the subtitle reads
  // "300/300" after one full page.
  const total = devices.total ?? loaded.length;
  // Counted over the loaded pages only, as is "Online": both figures can grow as further pages
  // arrive.
  const clones = loaded.filter(({ is_clone }) => is_clone).length;

  return (
    <ListPage
      title={t('Fleet')}
      subtitle={() => `${customer.id === ALL ? t('All accounts') : customer.name} · ${loaded.length}/${total}`}
      favourite={makeFav('PluginVehicles')}
      figures={[
        { label: 'Vehicles', value: countOf(devices), apart: true, color: DEV_ACCENT },
        { label: 'Online', value: fmtAmount(loaded.filter(({ linked }) => linked).length), color: TONES.green },
        { label: 'Clones', value: fmtAmount(clones), color: clones ? TONES.amber : undefined },
      ]}
      of={devices}
      filter={{
        rows: loaded,
        chips: (
          <ChoiceRow>
            <CustomerButton of={customer} />
            <ChoiceButton
              label="Status"
              glyph={DEV_GLYPHS.filter}
              options={STATES}
              value={actived}
              onChange={setActived}
            />
          </ChoiceRow>
        ),
      }}
      search={search.field}
      placeholder={t('Plate, serial, SIM or model...')}
      renderCard={(device) => (
        <DeviceCard
          device={device}
          onPress={() =>
            navigation.navigate('DeviceSetupWizard', { vindex: device.id, tag: device.tag, linked: device.linked })
          }
        />
      )}
      empty={
        <Empty glyph={DEV_GLYPHS.vehicle} title={t('No vehicle')} subtitle={t('No vehicle matches these filters.')} />
      }
    />
  );
}
