import { useState } from 'react';

import { useT } from '@/core/i18n';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import type { Glyph } from '@/core/theme/icon';
import { Screen } from '@/kit';
import { FavoriteButton, subFav, useFavLaunch } from '@/kit/menu/favourites';
import { MenuCard } from '@/kit/menu/menu_card';

import type { VehicleRecord } from '../api/vehicles';
import { VehiclePicker, type VehicleChoice } from '../shared/picker/vehicle_picker';
import { useVehicles } from '../shared/vehicle_provider';

interface TrackingEntry extends VehicleChoice {
  /** English texts, translation keys. */
  label: string;
  desc: string;
  glyph: Glyph;
  color: string;
  then: (vehicle: VehicleRecord) => void;
}

const named = ({ vindex, tag }: VehicleRecord) => ({ vindex, tag });

const ENTRIES: readonly TrackingEntry[] = [
  {
    label: 'Central Lock',
    desc: 'Lock/unlock vehicles',
    glyph: 'radio-checked',
    color: '#a352a3',
    then: (vehicle) => navigate('CentralLock', named(vehicle)),
  },
  {
    label: 'Real Time',
    desc: 'Real time vehicle tracking',
    glyph: 'live',
    color: '#009999',
    then: (vehicle) => navigate('RealTime', named(vehicle)),
  },
  {
    label: 'Trips',
    desc: 'Trips history and stops',
    glyph: 'travel_plan',
    color: '#f5b80c',
    then: (vehicle) => navigate('Trips', named(vehicle)),
  },
  {
    label: 'Playback',
    desc: 'Replay routes on the map',
    glyph: 'playbacks',
    color: '#cc0000',
    then: (vehicle) => navigate('Playback', named(vehicle)),
  },
  {
    label: 'Pursuit',
    desc: 'Follow a vehicle live',
    glyph: 'car_search',
    color: '#2566b8',
    then: (vehicle) => navigate('Pursuit', named(vehicle)),
  },
  {
    label: 'Camera',
    desc: 'Vehicle photo captures',
    glyph: 'camera',
    color: '#F20001',
    pick: ({ cam, chn }) => cam === 1 || (chn ?? 0) > 0,
    pickTitle: 'Select a camera vehicle',
    emptyText: 'No camera-equipped vehicle',
    cameraList: true,
    then: ({ imei, can, chn, ...vehicle }) =>
      navigate('VehicleCamera', { ...named(vehicle), imei: imei || can || '', channels: chn ?? 0 }),
  },
];

/** What is done with one vehicle at a time: each entry asks which one first. */
export function TrackingMenuScreen({ route }: ScreenProps<'Tracking'>) {
  const t = useT();
  const { refresh } = useVehicles('refresh');
  const [chosen, setChosen] = useState<TrackingEntry>();

  const openVehiclePicker = (entry: TrackingEntry) => {
    if (entry.cameraList) void refresh();
    setChosen(entry);
  };
  useFavLaunch(route.params?.favLaunch, (label) => {
    const entry = ENTRIES.find((known) => known.label === label);
    if (entry) openVehiclePicker(entry);
  });

  const rows = ENTRIES.map((entry) => ({
    glyph: entry.glyph,
    color: entry.color,
    label: t(entry.label),
    desc: t(entry.desc),
    onPress: () => openVehiclePicker(entry),
    control: <FavoriteButton fav={subFav('Tracking', entry)} size={18} />,
  }));
  return (
    <Screen title={t('Tracking')}>
      <MenuCard rows={rows} />
      {chosen && (
        <VehiclePicker
          choice={chosen}
          onClose={() => setChosen(undefined)}
          onSelect={(vehicle) => {
            setChosen(undefined);
            chosen.then(vehicle);
          }}
        />
      )}
    </Screen>
  );
}
