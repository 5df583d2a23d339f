import { useState } from 'react';

import { useLoad } from '@/core/state/load';
import { IconButton, TONES, UI_GLYPHS, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { getWaypointGroups } from '../api/waypoints';
import type { StatusFilter } from '../list/list_rules';
import { VehicleSwitch } from './vehicle_switch';
import { WaypointForm } from './waypoint_form';

interface HeaderButtonsProps {
  vindex: number;
  tag: string;
  vehicle?: VehicleRecord;
  onSwitch: (vehicle: VehicleRecord) => void;
}

/** They keep the followed vehicle's place, or turn to another vehicle. */
export function HeaderButtons({ vindex, tag, vehicle, onSwitch }: HeaderButtonsProps) {
  const { ink } = useTones();
  const [open, setOpen] = useState<'switch' | 'waypoint'>();
  const [filter, setFilter] = useState<StatusFilter>('all');
  const [wantsGroups, setWantsGroups] = useState(false);
  const groups = useLoad(wantsGroups ? 'waypoint groups' : null, getWaypointGroups);
  const close = () => setOpen(undefined);

  return (
    <>
      <IconButton
        glyph="mplus"
        label="New waypoint"
        color={ink(TONES.green)}
        onPress={() => {
          setOpen('waypoint');
          setWantsGroups(true);
          if (groups.failed) groups.reload();
        }}
      />
      <IconButton glyph={UI_GLYPHS.search} label="Select vehicle" onPress={() => setOpen('switch')} />
      {open === 'waypoint' && <WaypointForm vehicle={vehicle} tag={tag} groups={groups.data ?? []} onClose={close} />}
      {open === 'switch' && (
        <VehicleSwitch
          vindex={vindex}
          filter={filter}
          onFilter={setFilter}
          onClose={close}
          onSelect={(chosen) => {
            close();
            onSwitch(chosen);
          }}
        />
      )}
    </>
  );
}
