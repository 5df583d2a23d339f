import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import { PlaceMap } from '@/fleet/shared/alarm_map';
import { placeAt } from '@/fleet/shared/place';
import { TONES } from '@/kit';

interface EventMapProps extends Partial<Omit<ComponentProps<typeof PlaceMap>, 'place' | 'marker'>> {
  /** As the server sent them: without a place there is no map. */
  lat: number | undefined;
  lng: number | undefined;
  glyph: GlyphName;
  color: string;
  height: number;
}

/** Where a camera noticed something. */
export function EventMap({ lat, lng, glyph, color, height, style, ...map }: EventMapProps) {
  const place = placeAt(lat, lng);
  if (!place) return null;
  const sign = (
    <View style={[styles.marker, { backgroundColor: color }]}>
      <Icon name={glyph} size={18} color={TONES.white} />
    </View>
  );
  return (
    <PlaceMap
      {...map}
      place={place}
      marker={{ look: `${glyph} ${color}`, children: sign }}
      style={[{ height }, style]}
    />
  );
}

const styles = StyleSheet.create({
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
