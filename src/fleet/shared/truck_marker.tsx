import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Marker } from '@/platform/map';
import type { Coordinate } from '@/platform/map/types';

interface TruckMarkerProps {
  place: Coordinate;
  heading: number;
  color: string;
  /** Milliseconds in which it moves to a new place. */
  glide: number;
}

/** The one vehicle that a map follows, with an arrow in its direction. */
export function TruckMarker({ place, heading, color, glide }: TruckMarkerProps) {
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
