import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { regionAround } from '@/fleet/shared/alarm_map';
import { placeAt } from '@/fleet/shared/place';
import { TONES } from '@/kit';
import { MapView, Marker } from '@/platform/map';
import type { MapType } from '@/platform/map/types';

interface EventMapProps {
  /** As the server sent them: without a place there is no map. */
  lat: number | undefined;
  lng: number | undefined;
  glyph: GlyphName;
  color: string;
  height: number;
  mapType?: MapType;
  /** Lets the user pan and zoom. */
  movable?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Lies over the map and places itself: a caption, a switch. */
  children?: ReactNode;
}

/** Where a camera noticed something. */
export function EventMap({ lat, lng, glyph, color, height, mapType, movable = false, style, children }: EventMapProps) {
  const t = useT();
  const { colors, dark } = useTheme().theme;
  const place = placeAt(lat, lng);
  if (!place) return null;
  return (
    <View style={[styles.frame, { height }, style]}>
      <MapView
        // A map only starts at its region.
        key={`${lat},${lng}`}
        initialRegion={regionAround(place.latitude, place.longitude)}
        mapType={mapType}
        dark={dark}
        gestures={movable}
        loadingColor={colors.surfaceSecondary}
        accessibilityLabel={t('Map')}
        style={StyleSheet.absoluteFill}
      >
        <Marker coordinate={place} look={`${glyph} ${color}`}>
          <View style={[styles.marker, { backgroundColor: color }]}>
            <Icon name={glyph} size={18} color={TONES.white} />
          </View>
        </Marker>
      </MapView>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  marker: {
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 2,
    borderColor: TONES.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
