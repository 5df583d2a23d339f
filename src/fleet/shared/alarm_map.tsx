import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useColors } from '@/core/theme/theme';
import { MapTypeSwitch } from '@/kit/fields/map_type_switch';
import { MapView, Marker } from '@/platform/map';
import type { MapType } from '@/platform/map/types';

const SPAN = 0.005;

export const regionAround = (latitude: number, longitude: number) => ({
  latitude,
  longitude,
  latitudeDelta: SPAN,
  longitudeDelta: SPAN,
});

interface DetailMapViewProps {
  lat: number;
  lng: number;
  pinColor: string;
  isDark: boolean;
  mapType: MapType;
  onMapTypeChange: (type: MapType) => void;
}

/** Where an alarm was raised, on a map that can be moved. */
export function DetailMapView({ lat, lng, pinColor, isDark, mapType, onMapTypeChange }: DetailMapViewProps) {
  const t = useT();
  return (
    <View style={styles.map}>
      <MapView
        initialRegion={regionAround(lat, lng)}
        mapType={mapType}
        dark={isDark}
        loadingColor={useColors().surfaceSecondary}
        accessibilityLabel={t('Map')}
        style={StyleSheet.absoluteFill}
      >
        <Marker coordinate={{ latitude: lat, longitude: lng }} pinColor={pinColor} />
      </MapView>
      <MapTypeSwitch variant="white" mapType={mapType} onChange={onMapTypeChange} style={styles.corner} />
    </View>
  );
}

const styles = StyleSheet.create({
  map: { height: 200, borderRadius: 12, overflow: 'hidden' },
  corner: { position: 'absolute', right: 8, bottom: 8 },
});
