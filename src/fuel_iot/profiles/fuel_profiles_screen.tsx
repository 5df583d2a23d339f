/*
 * Shows three catalogues of fuel profiles on one page, one tab at a time. Each comes from
 * `useCatalogue` in the same form, so the page takes rows, search, cards, adding and editor from
 * whichever is chosen. All three are loaded at once, because the figures count the hidden ones
 * too.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { ChipRow, Empty, ListPage } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { IOT_GLYPHS } from '../kit';
import { IotScopeIgnoredNote } from '../shared/scope_bar';
import { useCatalogue } from './catalogue';
import { SENSOR_PROFILES } from './sensor_profiles';
import { TANK_PROFILES } from './tank_profiles';
import { VEHICLE_PROFILES } from './vehicle_profiles';

/** The hardware that vehicles' fuel configurations point to, in three catalogues. */
export function IotFuelProfilesScreen() {
  const t = useT();
  // Hooks must run in the same order on every render, so all three are called whichever tab shows.
  const vehicles = useCatalogue(VEHICLE_PROFILES);
  const tanks = useCatalogue(TANK_PROFILES);
  const sensors = useCatalogue(SENSOR_PROFILES);
  const catalogues = [vehicles, tanks, sensors];
  // The tab is a position in `catalogues`; the chips offer just these positions, which is why `!`
  // holds below.
  const [tab, setTab] = useState(0);
  const shown = catalogues[tab]!;
  const rows = shown.loaded.data ?? [];
  // A dash means not read, while 0 means read and empty.
  const counts = catalogues.map(({ loaded }) => loaded.data?.length ?? '—');

  // Profiles of different kinds can share an id, so the row key starts with the tab: id 3 is `0 3`
  // among the vehicles and `2 3` among the sensors.
  return (
    <ListPage
      favourite={makeFav('IotFuelProfiles')}
      title={t('Fuel profiles')}
      subtitle={catalogues.some(({ loaded }) => loaded.data) ? counts.join(' · ') : undefined}
      bar={<IotScopeIgnoredNote />}
      figures={catalogues.map(({ label, color }, position) => ({ label, color, value: counts[position]! }))}
      // The other two are counted, however it stands with the one that shows.
      of={{ ...shown.loaded, data: rows, reload: () => catalogues.forEach(({ loaded }) => loaded.reload()) }}
      filter={{
        rows,
        chosen: shown.label,
        chips: (
          <ChipRow
            options={catalogues.map(({ label, color }, value) => ({ value, label, color }))}
            value={tab}
            onChange={setTab}
          />
        ),
      }}
      placeholder={t('Name, manufacturer or model...')}
      searched={shown.searched}
      keyOf={({ id }) => `${tab} ${id}`}
      renderCard={shown.card}
      empty={
        <Empty
          glyph={IOT_GLYPHS.catalog}
          title={t('No profile')}
          subtitle={t('A profile is reused by every vehicle that shares the same hardware.')}
        />
      }
      onAdd={shown.add}
    >
      {shown.editor}
    </ListPage>
  );
}
