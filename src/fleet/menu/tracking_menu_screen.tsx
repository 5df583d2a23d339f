import { useState } from 'react';

import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import type { MenuEntry } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';

import type { VehicleRecord } from '../api/vehicles';
import { FEATURE_COLORS } from '../shared/colors';
import { VehiclePicker, type VehicleChoice } from '../shared/picker/vehicle_picker';
import { useVehicles } from '../shared/vehicle_provider';

interface TrackingEntry extends MenuEntry, VehicleChoice {
  then: (vehicle: VehicleRecord) => void;
}

const named = ({ vindex, tag }: VehicleRecord) => ({ vindex, tag });

const ENTRIES: readonly TrackingEntry[] = [
  {
    label: 'Central Lock',
    desc: 'Lock/unlock vehicles',
    glyph: 'radio-checked',
    color: FEATURE_COLORS.centralLock,
    then: (vehicle) => navigate('CentralLock', named(vehicle)),
  },
  {
    label: 'Real Time',
    desc: 'Real time vehicle tracking',
    glyph: 'live',
    color: FEATURE_COLORS.realTime,
    then: (vehicle) => navigate('RealTime', named(vehicle)),
  },
  {
    label: 'Trips',
    desc: 'Trips history and stops',
    glyph: 'travel_plan',
    color: FEATURE_COLORS.trips,
    then: (vehicle) => navigate('Trips', named(vehicle)),
  },
  {
    label: 'Playback',
    desc: 'Replay routes on the map',
    glyph: 'playbacks',
    color: FEATURE_COLORS.playback,
    then: (vehicle) => navigate('Playback', named(vehicle)),
  },
  {
    label: 'Pursuit',
    desc: 'Follow a vehicle live',
    glyph: 'car_search',
    color: FEATURE_COLORS.pursuit,
    then: (vehicle) => navigate('Pursuit', named(vehicle)),
  },
  {
    label: 'Camera',
    desc: 'Vehicle photo captures',
    glyph: 'camera',
    color: FEATURE_COLORS.camera,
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
  const { refresh } = useVehicles('refresh');
  const [chosen, setChosen] = useState<TrackingEntry>();

  const openVehiclePicker = (entry: TrackingEntry) => {
    if (entry.cameraList) void refresh();
    setChosen(entry);
  };
  const items = ENTRIES.map((entry) => ({ ...entry, action: () => openVehiclePicker(entry) }));
  return (
    <MenuScreen title="Tracking" sections={[{ items }]} entryFavourites={route}>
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
    </MenuScreen>
  );
}
