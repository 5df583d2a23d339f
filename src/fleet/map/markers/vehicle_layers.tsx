/*
 * Draws the fleet's markers, those of pinned vehicles, the alert and the pointer. The vehicles
 * come from the provider, the filter and the choices from the focus store, and the zoom from the
 * camera's readout. One `LabelRoom` lives as long as the component: an effect arranges it whenever
 * the vehicles or the readout change, and the markers read it through the context.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Marker, MarkerLayer } from '@/platform/map';

import type { VehicleRecord } from '../../api/vehicles';
import { hasStatus } from '../../shared/status_filter';
import { positionOf } from '../../shared/vehicle_position';
import { useVehicles } from '../../shared/vehicle_provider';
import type { MapFocus } from '../map_focus';
import type { MapCamera } from '../view/map_camera';
import { CLUSTER_ZOOM, zoomOf } from '../view/readout';
import { LabelRoom } from './marker_labels';
import { glideDuration } from './marker_motion';
import { LabelRoomContext, VehicleMarkerComponent } from './vehicle_marker';

const idOf = ({ vindex }: VehicleRecord) => vindex;
/**
 * The prefix keeps a pinned marker apart from one of the same vehicle in the fleet's layer.
 */
const pinnedIdOf = ({ vindex }: VehicleRecord) => `pin_${vindex}`;

/** The vehicles of the group that pass the filter, and those that the search added. */
export function VehicleLayers({ focus, camera }: { focus: MapFocus; camera: MapCamera }) {
  const { vehicles } = useVehicles();
  const { filter, pinned, selected, followed, alert, awaitsFleet } = useStore(focus.state);
  const { width } = useWindowDimensions();
  const [labels] = useState(() => {
    // Before the first drawing, so that names without room are never drawn.
    const room = new LabelRoom();
    // Takes the whole fleet, without filter or pinned vehicles; the effect below arranges again
    // with what is really shown.
    room.arrange(vehicles, camera.region, zoomOf(camera.region, width));
    return room;
  });
  const shown = filter ? vehicles.filter((vehicle) => hasStatus(vehicle, filter)) : vehicles;
  const shownPinned = pinned.filter((vehicle) => hasStatus(vehicle, filter));
  const readout = useStore(camera.readout);

  useEffect(() => {
    // Pinned vehicles stand first, so among changed ones their names claim space first. The region
    // is passed on as it is, because `arrange` tells by its identity whether the map has moved.
    if (readout.zoom) labels.arrange([...shownPinned, ...shown], camera.region, readout.zoom);
  }, [labels, camera, readout, shown, shownPinned]);

  // While the fleet is awaited the markers are mounted but invisible, and take no presses.
  const render = (vehicle: VehicleRecord) => (
    <VehicleMarkerComponent vehicle={vehicle} visible={!awaitsFleet} onPress={focus.press} />
  );
  // A selected vehicle goes before the followed one.
  const looked = selected ?? followed;
  // The list is ahead of what the sheet shows; the pointer must stand where the marker does.
  const pointed = looked && ([...shown, ...pinned].find(({ vindex }) => vindex === looked.vindex) ?? looked);
  // The pointer's key gives another vehicle a new pointer, instead of letting the old one glide
  // across the map.
  return (
    <LabelRoomContext value={labels}>
      {alert && (
        <Marker coordinate={alert} zIndex={3} look="alert">
          <AlertMark />
        </Marker>
      )}
      {pointed && readout.zoom <= CLUSTER_ZOOM && <Pointer key={pointed.vindex} vehicle={pointed} />}
      <MarkerLayer items={shown} idOf={idOf} coordinateOf={positionOf} render={render} />
      <MarkerLayer items={shownPinned} idOf={pinnedIdOf} coordinateOf={positionOf} render={render} />
    </LabelRoomContext>
  );
}

/**
 * The middle of the lower edge stands on the vehicle's place.
 */
const FOOT = { x: 0.5, y: 1 };

/** Points at the vehicle that is looked at where it may be inside a bubble. */
function Pointer({ vehicle }: { vehicle: VehicleRecord }) {
  const place = positionOf(vehicle);
  // The glide comes from the same speed rule as the marker's, so that both travel together.
  return place ? (
    <Marker coordinate={place} anchor={FOOT} glide={glideDuration(vehicle.spe)} zIndex={2} look="pointer">
      <View style={styles.pointer}>
        <Svg width={24} height={16} viewBox="0 0 24 16">
          <Path d="M3 2H21L12 14Z" fill="#1d5df1" stroke={TONES.white} strokeWidth={2.5} strokeLinejoin="round" />
        </Svg>
      </View>
    </Marker>
  ) : null;
}

function AlertMark() {
  return (
    <View style={styles.alert}>
      <Icon name="warning" size={28} color={TONES.red} />
      <View style={styles.spot} />
    </View>
  );
}

/**
 * The pointer's arrow is 16 high in a box of 44, which leaves 28 points free beneath it. The 40
 * after the red is its alpha, 64 / 255 or about a quarter, and needs a six-digit hex colour before
 * it.
 */
const styles = StyleSheet.create({
  // As high as the sign that it stands on.
  pointer: { height: 44 },
  alert: { alignItems: 'center' },
  spot: { width: 12, height: 12, borderRadius: 6, backgroundColor: `${TONES.red}40` },
});
