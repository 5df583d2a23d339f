import { createContext, memo, use, useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { Icon } from '@/core/icon';
import { Marker } from '@/platform/map';
import type { Coordinate } from '@/platform/map.types';
import { Turning } from '@/platform/turning';

import type { VehicleRecord } from './api/vehicles';
import { positionOf } from './map_rules';
import { createCrowd } from './marker_labels';
import { markerColor, nextPose, type Pose } from './marker_motion';
import { parseTagCamera } from './vehicle_tag';

interface VehicleMarkerProps {
  vehicle: VehicleRecord;
  onPress?: (vehicle: VehicleRecord) => void;
  /** False hides the marker, which keeps following its vehicle. */
  visible?: boolean;
}

/** Which vehicles have no room for their name at the moment. */
export const CrowdContext = createContext(createCrowd());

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
  const turns = useTurning(pose);
  const crowd = use(CrowdContext);
  const isCrowded = useSyncExternalStore(crowd.subscribe, () => crowd.get().has(vehicle.vindex));
  const color = markerColor(vehicle);
  const { label, hasCamera } = parseTagCamera(vehicle.tag);
  const isFaint = vehicle.spcss === 'trk_playu' || vehicle.spcss === 'trk_pauseu';
  const ink = color === '#22c55e' || color === '#9ca3af' ? '#000' : '#fff';

  return (
    <Marker
      coordinate={pose}
      glide={pose.glide}
      flat
      opacity={visible ? 1 : 0}
      look={[color, label, hasCamera, isFaint, isCrowded, visible].join()}
      live={turns}
      accessibilityLabel={label || String(vehicle.vindex)}
      onPress={visible ? () => onPress?.(vehicle) : undefined}
    >
      <View style={[styles.marker, isCrowded && styles.narrow, isFaint && styles.faint]}>
        <Turning heading={pose.heading} duration={pose.turn}>
          <Svg width={12} height={14} viewBox="0 0 12 14">
            <Path d="M6 0.8L11.4 13.2H0.6Z" fill={color} stroke="#fff" strokeWidth={1} strokeLinejoin="round" />
          </Svg>
        </Turning>
        <View style={[styles.dot, { backgroundColor: color }]} />
        {isCrowded ? null : (
          <View style={[styles.label, { backgroundColor: color }]}>
            <Text numberOfLines={1} allowFontScaling={false} style={[styles.name, { color: ink }]}>
              {label}
            </Text>
            {hasCamera && <Icon name="camera3" size={10} color="#fff" style={styles.camera} />}
          </View>
        )}
      </View>
    </Marker>
  );
}

function usePose(place: Coordinate, vehicle: VehicleRecord): Pose {
  const [last, setLast] = useState<Pose>();
  const pose = nextPose(last, place, vehicle);
  if (pose !== last) setLast(pose);
  return pose;
}

/** True while the arrow turns, and a moment longer: the last picture taken must be the finished one. */
function useTurning({ heading, turn }: Pose) {
  const [settled, setSettled] = useState(heading);
  const turns = settled !== heading;
  useEffect(() => {
    if (!turns) return;
    const timer = setTimeout(() => setSettled(heading), turn + 100);
    return () => clearTimeout(timer);
  }, [turns, heading, turn]);
  return turns;
}

const styles = StyleSheet.create({
  // As high above the dot's middle as below it, so that the middle of the picture is the vehicle's place.
  marker: { width: 80, height: 52, paddingTop: 7, alignItems: 'center' },
  narrow: { width: 44 },
  faint: { opacity: 0.85 },
  dot: {
    width: 16,
    height: 16,
    marginTop: -3,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: '#fff',
    boxShadow: '0 1px 3px #00000066',
  },
  label: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    maxWidth: 76,
    marginTop: 2,
    paddingHorizontal: 4,
    paddingVertical: 1,
    borderRadius: 3,
    boxShadow: '0 1px 3px #00000055',
  },
  name: { flexShrink: 1, fontSize: 10, lineHeight: 13, fontWeight: '700', textAlign: 'center' },
  camera: { textShadowColor: '#000000a0', textShadowOffset: { width: 0, height: 1 }, textShadowRadius: 2 },
});
