/*
 * Draws the moving content of the map: an alert mark, a ring around the vehicle looked at, and two
 * marker layers, one for the group's vehicles and one for the pinned ones. The focus store decides
 * what is shown and the camera's readout when labels are laid out again. Both layers and the label
 * layout work from the same filtered lists, and the markers reach the shared LabelRoom through
 * context.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/icon';
import { useStore } from '@/core/store';
import { Marker, MarkerLayer } from '@/platform/map';

import type { VehicleRecord } from '../../api/vehicles';
import type { MapFocus } from '../../map_focus';
import { hasStatus, positionOf } from '../../map_rules';
import type { MapCamera } from '../../map_view/map_camera';
import { LabelRoom } from '../../marker_labels';
import { glideDuration, markerColor } from '../../marker_motion';
import { LabelRoomContext, VehicleMarkerComponent } from '../../vehicle_marker';
import { useVehicles } from '../../vehicle_provider';

const idOf = ({ vindex }: VehicleRecord) => vindex;
/**
 * A vehicle can be in the group and pinned at once; the prefix keeps the two markers' ids apart, 7
 * and "pin_7".
 */
const pinnedIdOf = ({ vindex }: VehicleRecord) => `pin_${vindex}`;

/** The vehicles of the group that pass the filter, and those that the search added. */
export function VehicleLayers({ focus, camera }: { focus: MapFocus; camera: MapCamera }) {
  const { vehicles } = useVehicles();
  const { filter, pinned, selected, followed, alert, awaitsFleet } = useStore(focus.state);
  // Made once through the state initializer, so that the markers and the effect below keep sharing
  // one instance across renders.
  const [labels] = useState(() => new LabelRoom());
  const shown = filter ? vehicles.filter((vehicle) => hasStatus(vehicle, filter)) : vehicles;
  const shownPinned = pinned.filter((vehicle) => hasStatus(vehicle, filter));
  const readout = useStore(camera.readout);

  useEffect(() => {
    // Nothing is arranged while the zoom is missing or 0. The pinned vehicles go first in the
    // list.
    if (readout.zoom) labels.arrange([...shownPinned, ...shown], camera.region, readout.zoom);
  }, [labels, camera, readout, shown, shownPinned]);

  const render = (vehicle: VehicleRecord) => (
    <VehicleMarkerComponent vehicle={vehicle} visible={!awaitsFleet} onPress={focus.press} />
  );
  // A selected vehicle takes the ring before a followed one. The key on the ring is the vehicle's
  // index, so another vehicle gets a new ring instead of one that glides over from the last.
  const looked = selected ?? followed;
  // The list is ahead of what the sheet shows; the ring must stand where the marker does.
  const ringed = looked && ([...shown, ...pinned].find(({ vindex }) => vindex === looked.vindex) ?? looked);
  return (
    <LabelRoomContext value={labels}>
      {alert && (
        <Marker coordinate={alert} zIndex={3} look="alert">
          <AlertMark />
        </Marker>
      )}
      {ringed && <Ring key={ringed.vindex} vehicle={ringed} />}
      <MarkerLayer items={shown} idOf={idOf} coordinateOf={positionOf} render={render} />
      <MarkerLayer items={shownPinned} idOf={pinnedIdOf} coordinateOf={positionOf} render={render} />
    </LabelRoomContext>
  );
}

/** Around the vehicle that is looked at, which may be inside a bubble. */
function Ring({ vehicle }: { vehicle: VehicleRecord }) {
  const place = positionOf(vehicle);
  // Two hex digits of opacity are appended to this color for the fill, so it must be in the form
  // #rrggbb; 30 is 48 of 255, about 19%.
  const color = markerColor(vehicle);
  return place ? (
    <Marker coordinate={place} glide={glideDuration(vehicle.spe)} zIndex={-1} look={color}>
      <View style={[styles.ring, { borderColor: color, backgroundColor: `${color}30` }]} />
    </Marker>
  ) : null;
}

function AlertMark() {
  return (
    <View style={styles.alert}>
      <Icon name="warning" size={28} color="#ef4444" />
      <View style={styles.spot} />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { width: 56, height: 56, borderRadius: 28, borderWidth: 2 },
  alert: { alignItems: 'center' },
  spot: { width: 12, height: 12, borderRadius: 6, backgroundColor: '#ef444440' },
});
