import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { useColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';
import { MapView, Marker } from '@/platform/map';
import type { MapType } from '@/platform/map/types';

const MAP_TYPE_OPTIONS: readonly { type: MapType; label: string }[] = [
  { type: 'standard', label: 'Plan' },
  { type: 'satellite', label: 'Sat' },
  { type: 'hybrid', label: 'Hyb' },
];
const WITH_TERRAIN = [...MAP_TYPE_OPTIONS, { type: 'terrain', label: 'Ter' } as const];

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
      <MapTypeSwitch mapType={mapType} onChange={onMapTypeChange} style={styles.corner} />
    </View>
  );
}

interface MapTypeSwitchProps {
  mapType: MapType;
  onChange: (type: MapType) => void;
  /** Of the chosen option and of the others. */
  look?: { fill: string; text: string; others: string };
  /** False shows the labels as they are written. */
  translated?: boolean;
  terrain?: boolean;
  style?: StyleProp<ViewStyle>;
}

const PLAIN = { fill: TONES.white, text: '#000000', others: TONES.white };

export function MapTypeSwitch({
  mapType,
  onChange,
  look = PLAIN,
  translated = false,
  terrain = false,
  style,
}: MapTypeSwitchProps) {
  const t = useT();
  return (
    <View accessibilityRole="radiogroup" style={[styles.strip, style]}>
      {(terrain ? WITH_TERRAIN : MAP_TYPE_OPTIONS).map(({ type, label }) => {
        const chosen = type === mapType;
        return (
          <Pressable
            key={type}
            accessibilityRole="radio"
            aria-checked={chosen}
            onPress={() => onChange(type)}
            style={styles.option}
          >
            <View style={[styles.pill, chosen && { backgroundColor: look.fill }]}>
              <Text variant="caption" weight="bold" color={chosen ? look.text : look.others}>
                {translated ? t(label) : label}
              </Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  map: { height: 200, borderRadius: 12, overflow: 'hidden' },
  corner: { position: 'absolute', right: 8, bottom: 8 },
  strip: { flexDirection: 'row', borderRadius: 10, backgroundColor: '#000000b3' },
  option: { minWidth: 46, minHeight: 44, padding: 4 },
  pill: { flex: 1, borderRadius: 7, paddingHorizontal: 7, alignItems: 'center', justifyContent: 'center' },
});
