import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { MapView, Marker, Polyline } from '@/platform/map';
import type { Coordinate, MapHandle, MapType } from '@/platform/map/types';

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
      {place && <Truck place={place} heading={vehicle.dir ?? 0} color={color} glide={pace} />}
    </MapView>
  );
}

interface TruckProps {
  place: Coordinate;
  heading: number;
  color: string;
  glide: number;
}

function Truck({ place, heading, color, glide }: TruckProps) {
  return (
    <Marker coordinate={place} glide={glide} flat look={`${color} ${heading}`}>
      <View style={styles.truck}>
        <Svg width={60} height={60} style={[styles.arrow, { transform: [{ rotate: `${heading}deg` }] }]}>
          <Path d="M30 1L38 15H22Z" fill={color} stroke={TONES.white} strokeWidth={1} strokeLinejoin="round" />
        </Svg>
        <View style={[styles.disc, { borderColor: color }]}>
          <Icon name="road-truck" size={16} color={color} />
        </View>
      </View>
    </Marker>
  );
}

const styles = StyleSheet.create({
  truck: { width: 60, height: 60, alignItems: 'center', justifyContent: 'center' },
  arrow: { position: 'absolute', top: 0, left: 0 },
  disc: {
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.white,
  },
});
