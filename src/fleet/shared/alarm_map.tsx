import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import { MapTypeSwitch } from '@/kit/fields/map_type_switch';
import { MapView, Marker } from '@/platform/map';
import type { Coordinate, MapType } from '@/platform/map/types';

const SPAN = 0.005;

export const regionAround = (latitude: number, longitude: number, span = SPAN) => ({
  latitude,
  longitude,
  latitudeDelta: span,
  longitudeDelta: span,
});

interface PlaceMapProps {
  place: Coordinate;
  /** How the place is marked. */
  marker: Omit<ComponentProps<typeof Marker>, 'coordinate'>;
  mapType?: MapType;
  /** How much shows at first, in degrees. */
  span?: number;
  /** Lets the user pan and zoom. */
  movable?: boolean;
  /** Gives it its height. */
  style: StyleProp<ViewStyle>;
  /** Lies over the map and places itself: a caption, a switch. */
  children?: ReactNode;
}

/** A small map around one place. */
export function PlaceMap({ place, marker, mapType, span, movable = false, style, children }: PlaceMapProps) {
  const t = useT();
  const { colors, dark } = useTheme().theme;
  return (
    <View style={[styles.frame, style]}>
      <MapView
        // A map only starts at its region.
        key={`${place.latitude},${place.longitude}`}
        initialRegion={regionAround(place.latitude, place.longitude, span)}
        mapType={mapType}
        dark={dark}
        gestures={movable}
        loadingColor={colors.surfaceSecondary}
        accessibilityLabel={t('Map')}
        style={StyleSheet.absoluteFill}
      >
        <Marker coordinate={place} {...marker} />
      </MapView>
      {children}
    </View>
  );
}

interface DetailMapViewProps {
  lat: number;
  lng: number;
  pinColor: string;
  mapType: MapType;
  onMapTypeChange: (type: MapType) => void;
}

/** Where an alarm was raised, on a map that can be moved. */
export function DetailMapView({ lat, lng, pinColor, mapType, onMapTypeChange }: DetailMapViewProps) {
  return (
    <PlaceMap
      place={{ latitude: lat, longitude: lng }}
      marker={{ pinColor }}
      mapType={mapType}
      movable
      style={styles.map}
    >
      <MapTypeSwitch variant="white" mapType={mapType} onChange={onMapTypeChange} style={styles.corner} />
    </PlaceMap>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  map: { height: 200, borderRadius: 12 },
  corner: { position: 'absolute', right: 8, bottom: 8 },
});
