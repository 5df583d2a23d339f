import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLoad } from '@/core/state/current';
import { IconButton, TEXT_SIZES, TONES, UI_GLYPHS, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { getWaypointGroups } from '../api/waypoints';
import type { StatusFilter } from '../list/list_rules';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import { followedColor } from './news';
import { VehicleSwitch } from './vehicle_switch';
import { WaypointForm } from './waypoint_form';

interface HeaderProps {
  vindex: number;
  tag: string;
  vehicle?: VehicleRecord;
  onBack: () => void;
  onSwitch: (vehicle: VehicleRecord) => void;
}

/** Which vehicle is followed; from here one keeps its place or turns to another. */
export function Header({ vindex, tag, vehicle, onBack, onSwitch }: HeaderProps) {
  const { colors, ink } = useTones();
  const [open, setOpen] = useState<'switch' | 'waypoint'>();
  const [filter, setFilter] = useState<StatusFilter>('all');
  const [wantsGroups, setWantsGroups] = useState(false);
  const groups = useLoad(wantsGroups ? 'waypoint groups' : null, getWaypointGroups);
  const close = () => setOpen(undefined);

  return (
    <View style={[styles.header, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} />
      <View style={[styles.dot, { backgroundColor: followedColor(vehicle) }]} />
      <View style={styles.name}>
        <VehicleTagComponent tag={tag} cameraIconSize={10} style={styles.tag} color={colors.text} />
      </View>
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
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  dot: { width: 10, height: 10, borderRadius: 5, marginLeft: 4, marginRight: 10 },
  name: { flex: 1, minWidth: 0 },
  tag: { fontSize: TEXT_SIZES.title, fontWeight: 'bold' },
});
