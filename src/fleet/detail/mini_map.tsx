/*
 * Shows one vehicle on a small map whose type the user can switch. The first position received
 * fixes the region the map opens with; later ones arrive as props and move the marker and, through
 * an effect, the camera. The marker is drawn from the vehicle's status color, the label parsed
 * from its tag, and its direction.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { MapTypeSwitch } from '@/kit/fields/map_type_switch';
import { readable } from '@/kit/look/ink';
import { Text } from '@/kit/look/text';
import { MapView, Marker } from '@/platform/map';
import type { MapHandle, MapType } from '@/platform/map/types';

import type { VehicleRecord } from '../api/vehicles';
import { statusColor } from '../shared/vehicle_status';
import { parseTagCamera } from '../shared/vehicle_tag';

/**
 * Milliseconds, shared by the camera and the marker so that both take the same time to reach a new
 * position.
 */
const GLIDE = 800;
/**
 * Degrees of latitude and longitude in view at the start: 0.005 of latitude is about 550 m from
 * top to bottom.
 */
const SPAN = 0.005;

interface MiniMapProps {
  vehicle: VehicleRecord;
  latitude: number;
  longitude: number;
}

/** Where the vehicle is, and follows it; the user may look around meanwhile. */
export function MiniMap({ vehicle, latitude, longitude }: MiniMapProps) {
  const t = useT();
  const { isDark } = useTheme();
  const map = useRef<MapHandle>(null);
  const [mapType, setMapType] = useState<MapType>('standard');
  // Kept from the first render, so that initialRegion stays the same while the vehicle moves.
  const [start] = useState({ latitude, longitude });

  useEffect(() => {
    // On mount the position equals the start, which the map already shows, so no animation is run.
    if (latitude === start.latitude && longitude === start.longitude) return;
    // Only the center is given, so no zoom of its own is imposed on a user who has changed it.
    map.current?.animateCamera({ center: { latitude, longitude } }, GLIDE);
  }, [latitude, longitude, start]);

  return (
    <View style={styles.frame}>
      <MapView
        ref={map}
        accessibilityLabel={t('Map')}
        style={StyleSheet.absoluteFill}
        initialRegion={{ ...start, latitudeDelta: SPAN, longitudeDelta: SPAN }}
        mapType={mapType}
        dark={isDark}
        showsUserLocation
      >
        <Here vehicle={vehicle} latitude={latitude} longitude={longitude} />
      </MapView>
      <MapTypeSwitch mapType={mapType} onChange={setMapType} style={styles.types} />
    </View>
  );
}

/**
 * The triangle's tip is at the top of its box, so a dir of 0 points up and 90 points right; a
 * missing dir counts as 0. The look string joins the values the drawing depends on, as in
 * "#22c55e,LT 12,90", and differs as soon as one of them does.
 */
function Here({ vehicle, latitude, longitude }: MiniMapProps) {
  const color = statusColor(vehicle);
  const { label } = parseTagCamera(vehicle.tag);
  const { dir = 0 } = vehicle;
  return (
    <Marker
      coordinate={{ latitude, longitude }}
      glide={GLIDE}
      flat
      anchor={{ x: 0.5, y: 0.55 }}
      look={[color, label, dir].join()}
    >
      <View style={styles.marker}>
        <Svg width={12} height={14} style={{ transform: [{ rotate: `${dir}deg` }] }}>
          <Path d="M6 0L12 14H0Z" fill={color} />
        </Svg>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <View style={[styles.label, { backgroundColor: readable(color, TONES.white) }]}>
          <Text numberOfLines={1} allowFontScaling={false} variant="micro" weight="bold" tone="white">
            {label}
          </Text>
        </View>
      </View>
    </Marker>
  );
}

/**
 * The hidden overflow clips the map to the frame's rounded corners. A label wider than 76 is cut
 * to one line, which keeps the marker small.
 */
const styles = StyleSheet.create({
  frame: { height: 160, borderRadius: 12, overflow: 'hidden' },
  types: { position: 'absolute', top: 4, right: 4 },
  marker: { alignItems: 'center' },
  dot: { width: 12, height: 12, borderRadius: 6, borderWidth: 2, borderColor: TONES.white },
  label: { maxWidth: 76, marginTop: 2, paddingHorizontal: 4, paddingVertical: 1, borderRadius: 3 },
});
