import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import { MapView, Polyline } from '@/platform/map';
import type { Coordinate, MapHandle, MapType } from '@/platform/map/types';

import { TruckMarker } from '../shared/truck_marker';
import type { LiveState } from './live_vehicle';
import { followedColor, placeOf } from './news';

const STREET_ZOOM = 16;
const SPAN = 0.01;
const DOUALA: Coordinate = { latitude: 4.05, longitude: 9.7 };
/** How long the map keeps the zoom that the user chose by moving it. */
const HANDS_OFF = 30_000;

interface ChaseMapProps {
  live: LiveState;
  /** In place of the vehicle's own colour. */
  trailColor?: string;
  mapType?: MapType;
  /** In which map and marker move on, in ms. */
  pace: number;
  /** For a while after the user has dragged the map, it only moves along. */
  keepsZoom?: boolean;
}

/** A map that stays on one vehicle, with the way that it came. */
export function ChaseMap({ live, trailColor, mapType, pace, keepsZoom = false }: ChaseMapProps) {
  const t = useT();
  const { isDark } = useTheme();
  const { vehicle, target, trail } = live;
  const place = vehicle && placeOf(vehicle);
  const color = followedColor(vehicle);
  const [start] = useState({ ...(place ?? DOUALA), latitudeDelta: SPAN, longitudeDelta: SPAN });
  const map = useRef<MapHandle>(null);
  const draggedAt = useRef(-HANDS_OFF);

  useEffect(() => {
    if (!target) return;
    const isLeftAlone = performance.now() - draggedAt.current >= HANDS_OFF;
    map.current?.animateCamera({ center: target, ...(isLeftAlone && { zoom: STREET_ZOOM }) }, pace);
  }, [target, pace]);

  return (
    <MapView
      ref={map}
      accessibilityLabel={t('Map')}
      style={StyleSheet.absoluteFill}
      initialRegion={start}
      mapType={mapType}
      dark={isDark}
      onPanDrag={() => {
        if (keepsZoom) draggedAt.current = performance.now();
      }}
    >
      {trail.shown > 1 && (
        <Polyline coordinates={trail.points} shown={trail.shown} color={trailColor ?? color} width={4} />
      )}
      {place && <TruckMarker place={place} heading={vehicle.dir ?? 0} color={color} glide={pace} />}
    </MapView>
  );
}
