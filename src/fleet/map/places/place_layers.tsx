/*
 * Draws the geozones and waypoints as layers on the map. Geozones go through a parser that turns
 * their stored vertex text into a circle or a list of corners, which then serves both the outline
 * and the place of the name. Waypoints become pins directly from their coordinates. Both layers
 * hold no state of their own and hand the pressed record back to the parent.
 */
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';
import { Circle, Marker, Polygon } from '@/platform/map';

import type { Geozone } from '../../api/geozones';
import type { Waypoint } from '../../api/waypoints';
import { placeAt } from '../../shared/place';
import type { MapCamera } from '../view/map_camera';
import { centreOf, fillOf, parseGeozoneShape, zoneColor, type GeozoneShape } from '../../shared/geozone_shape';

/**
 * The lowest zoom at which zone names are drawn: at 15.9 there are none, at 16 they appear.
 * Further out they would crowd the map.
 */
const NAMES_FROM = 16;

interface GeozoneLayerProps {
  zones: readonly Geozone[];
  camera: MapCamera;
  onPress: (zone: Geozone) => void;
}

export function GeozoneLayer({ zones, camera, onPress }: GeozoneLayerProps) {
  // Reading the zoom from the camera's store draws this layer anew as it changes, which is what
  // makes the names come and go.
  const { zoom } = useStore(camera.readout);
  // Parsed here once per render, so that the outline and the name work from the same shape.
  const shaped = zones.map((zone) => ({ zone, shape: parseGeozoneShape(zone.vertex) }));
  return (
    <>
      {shaped.map(({ zone, shape }) => (
        <ZoneShape key={zone.id} zone={zone} shape={shape} onPress={onPress} />
      ))}
      {zoom >= NAMES_FROM &&
        shaped.map(({ zone, shape }) => {
          // A shape without a centre gets no name marker.
          const centre = centreOf(shape);
          return centre ? (
            <Marker
              key={zone.id}
              coordinate={centre}
              zIndex={-1}
              look={zone.name}
              accessibilityLabel={zone.name}
              onPress={() => onPress(zone)}
            >
              <Text
                numberOfLines={1}
                allowFontScaling={false}
                variant="small"
                weight="bold"
                tone="white"
                style={styles.zoneName}
              >
                {zone.name}
              </Text>
            </Marker>
          ) : null;
        })}
    </>
  );
}

interface ZoneShapeProps {
  zone: Geozone;
  shape: GeozoneShape;
  onPress: (zone: Geozone) => void;
}

function ZoneShape({ zone, shape, onPress }: ZoneShapeProps) {
  // Shared by circle and polygon, so that both kinds of zone look alike.
  const look = { strokeColor: zoneColor(zone.color), strokeWidth: 2, fillColor: fillOf(zone.color) };
  if ('center' in shape) return <Circle center={shape.center} radius={shape.radius} {...look} />;
  // Fewer than three corners enclose no area, so two points or an empty list draw nothing.
  return shape.coords.length < 3 ? null : (
    <Polygon coordinates={shape.coords} {...look} onPress={() => onPress(zone)} />
  );
}

/**
 * Fractions of the marker's size: half way across and at the very bottom. The pin is 28 wide and
 * 28 + 8 = 36 high, so the point at 14, 36, the tip of the needle, stands on the coordinate. The
 * default anchor would put the pin's middle there.
 */
const PIN = { x: 0.5, y: 1 };

export function WaypointLayer({
  points,
  onPress,
}: {
  points: readonly Waypoint[];
  onPress: (point: Waypoint) => void;
}) {
  // The zIndex of -2 keeps pins below the zone names at -1, and both below markers with an index
  // of 0 or more.
  return points.map((point) => {
    const { id, name, latitude, longitude } = point;
    // A waypoint for which placeAt gives no place is left out.
    const place = placeAt(latitude, longitude);
    return place ? (
      <Marker
        key={id}
        coordinate={place}
        anchor={PIN}
        zIndex={-2}
        accessibilityLabel={name}
        onPress={() => onPress(point)}
      >
        <View style={styles.pin}>
          <View style={styles.disc}>
            <Icon name="draw_zone" size={14} color={TONES.white} />
          </View>
          <View style={styles.needle} />
        </View>
      </Marker>
    ) : null;
  });
}

/**
 * The shadow has no offset and so forms a dark rim on all sides of the white name, which keeps it
 * readable on light ground. The disc's radius is half its side, which makes it round.
 */
const styles = StyleSheet.create({
  zoneName: {
    maxWidth: 140,
    padding: 4,
    textShadowColor: '#000',
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: 4,
  },
  pin: { alignItems: 'center' },
  disc: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.amber,
  },
  needle: { width: 2, height: 8, backgroundColor: TONES.amber },
});
