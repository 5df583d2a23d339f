import { createContext, memo, use, useState, useSyncExternalStore } from 'react';

import { glyphMap } from '@/core/theme/glyph_map';
import { Marker } from '@/platform/map';
import type { Coordinate } from '@/platform/map/types';

import type { VehicleRecord } from '../../api/vehicles';
import { positionOf } from '../../shared/vehicle_position';
import { parseTagCamera } from '../../shared/vehicle_tag';
import { labelColor, markerColor } from './marker_color';
import { LabelRoom } from './marker_labels';
import { nextPose, type Pose } from './marker_motion';

const CAMERA = String.fromCodePoint(glyphMap.camera3);

interface VehicleMarkerProps {
  vehicle: VehicleRecord;
  onPress?: (vehicle: VehicleRecord) => void;
  /** False hides the marker, which keeps following its vehicle. */
  visible?: boolean;
}

/** Tells which vehicles have room for their names. */
export const LabelRoomContext = createContext(new LabelRoom());

/** `onPress` is left out on purpose: a marker may hold an old one, so its owner looks up what it knows at the press. */
export function isSameMarker(before: VehicleMarkerProps, after: VehicleMarkerProps) {
  const drawn = ['lt', 'lg', 'dir', 'spcss', 'cnx', 'alm', 'spe', 'tag'] as const;
  return (
    (before.visible ?? true) === (after.visible ?? true) &&
    drawn.every((name) => before.vehicle[name] === after.vehicle[name])
  );
}

/** One vehicle on the live map. It glides along, and is drawn again only when it looks different. */
export const VehicleMarkerComponent = memo(function VehicleMarker(props: VehicleMarkerProps) {
  const place = positionOf(props.vehicle);
  return place ? <PlacedMarker {...props} place={place} /> : null;
}, isSameMarker);

function PlacedMarker({ vehicle, onPress, visible = true, place }: VehicleMarkerProps & { place: Coordinate }) {
  const pose = usePose(place, vehicle);
  const labels = use(LabelRoomContext);
  const isNamed = useSyncExternalStore(labels.subscribe, () => labels.hasRoom(vehicle.vindex));
  const { label, hasCamera } = parseTagCamera(vehicle.tag);
  const color = markerColor(vehicle);
  const isFaint = vehicle.spcss === 'trk_playu' || vehicle.spcss === 'trk_pauseu';

  return (
    <Marker
      coordinate={pose}
      glide={pose.glide}
      flat
      opacity={!visible ? 0 : isFaint ? 0.85 : 1}
      sign={{
        color,
        heading: pose.heading,
        turn: pose.turn,
        label: isNamed ? label : '',
        labelColor: labelColor(color),
        glyph: isNamed && hasCamera ? CAMERA : undefined,
      }}
      accessibilityLabel={label || String(vehicle.vindex)}
      onPress={visible ? () => onPress?.(vehicle) : undefined}
    />
  );
}

function usePose(place: Coordinate, vehicle: VehicleRecord): Pose {
  const [last, setLast] = useState<Pose>();
  const pose = nextPose(last, place, vehicle);
  if (pose !== last) setLast(pose);
  return pose;
}
