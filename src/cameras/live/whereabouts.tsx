/*
 * Shows a vehicle's live position beside its cameras: a map that glides after it, the address
 * under the map and a row of readings. One position, followed in the outer component, feeds the
 * parts; the map alone keeps something of it, its starting region. The map and the address come
 * and go together with showsMap, whereas the readings stay. Until there is a position, nothing is
 * drawn.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { useColors } from '@/core/theme/theme';
import { FormattedLoc } from '@/fleet/shared/formatted_loc';
import { speedText } from '@/fleet/shared/readings';
import { SpeedLimit } from '@/fleet/shared/speed_limit';
import { Figure, MapTypeSwitch, Text, TONES } from '@/kit';
import { MapView, Marker } from '@/platform/map';
import type { MapHandle, MapType } from '@/platform/map/types';

import { CAMERA_COLORS } from '../kit';
import { useLivePosition, type LivePosition } from './position';

/**
 * The height and width of the first region, in degrees; 0.01 degrees of latitude is about 1.1 km.
 */
const SPAN = 0.01;
/**
 * Milliseconds for both the camera's move and the marker's, so that the vehicle stays near the
 * middle while the two glide.
 */
const GLIDE = 1000;

interface WhereaboutsProps {
  vindex: number;
  cameras: number;
  showsMap: boolean;
  /** The map follows the user's theme, which the black screen around it does not. */
  hasDarkMap: boolean;
}

/** Where the vehicle is and how it drives. It follows the position itself, so that no player is drawn for one. */
export function Whereabouts({ vindex, cameras, showsMap, hasDarkMap }: WhereaboutsProps) {
  const position = useLivePosition(vindex);
  // Kept above the map, so that the chosen type outlasts the map being hidden and shown again.
  const [mapType, setMapType] = useState<MapType>('standard');
  if (!position) return null;
  return (
    <>
      {showsMap && (
        <View style={styles.map}>
          <FollowingMap position={position} mapType={mapType} dark={hasDarkMap} />
          <MapTypeSwitch mapType={mapType} onChange={setMapType} style={styles.types} />
        </View>
      )}
      {showsMap && <Address position={position} />}
      <Readings position={position} cameras={cameras} />
    </>
  );
}

function FollowingMap({ position, mapType, dark }: { position: LivePosition; mapType: MapType; dark: boolean }) {
  const t = useT();
  const { latitude, longitude, dir } = position;
  const map = useRef<MapHandle>(null);
  // Held from the first draw, since later positions reach the map through animateCamera and the
  // initial region need not change with them.
  const [start] = useState({ latitude, longitude, latitudeDelta: SPAN, longitudeDelta: SPAN });
  // Depends on the two numbers and not on the position object, so a report that changes speed or
  // direction alone does not move the camera.
  useEffect(() => map.current?.animateCamera({ center: { latitude, longitude } }, GLIDE), [latitude, longitude]);
  return (
    <MapView
      ref={map}
      accessibilityLabel={t('Map')}
      initialRegion={start}
      mapType={mapType}
      dark={dark}
      turnable={false}
      style={StyleSheet.absoluteFill}
    >
      <Marker coordinate={{ latitude, longitude }} glide={GLIDE} flat rotation={dir}>
        <Svg width={44} height={44}>
          <Path d="M22 2L29 13H15Z" fill={CAMERA_COLORS.accent} stroke={TONES.white} strokeLinejoin="round" />
          <Circle cx={22} cy={22} r={7} fill={CAMERA_COLORS.accent} stroke={TONES.white} strokeWidth={2} />
        </Svg>
      </Marker>
    </MapView>
  );
}

/** Below the map, not on it: the map's maker has its name along that edge. */
function Address({ position }: { position: LivePosition }) {
  const colors = useColors();
  return (
    <View style={[styles.address, { backgroundColor: colors.surfaceSecondary }]}>
      <Text weight="bold">{`${speedText(position.spe)} km/h`}</Text>
      <FormattedLoc text={position.loc} color={colors} style={styles.street} />
    </View>
  );
}

function Readings({ position: { spe, maxsp, dir }, cameras }: { position: LivePosition; cameras: number }) {
  const t = useT();
  const { surface } = useColors();
  // A maxsp of 0 gives no limit to compare with, so it cannot turn the figure red: 60 with a limit
  // of 50 is red, 60 without one is green, 50 of 50 is green, and 0 is blue.
  const speedColor = maxsp > 0 && spe > maxsp ? TONES.red : spe > 0 ? TONES.green : TONES.blue;
  return (
    <View style={[styles.readings, { backgroundColor: surface }]}>
      <Figure label="Speed" value={speedText(spe)} unit="km/h" color={speedColor} size="large" />
      {maxsp > 0 && (
        <View style={styles.limit}>
          <SpeedLimit limit={maxsp} size={30} />
          <Text aria-hidden maxFontSizeMultiplier={1.3} variant="tiny" tone="quiet" style={styles.capitals}>
            {t('Limit')}
          </Text>
        </View>
      )}
      <Figure label="Direction" value={`${Math.round(dir)}°`} size="large" />
      <Figure label="Channels" value={cameras} unit="CH" size="large" />
    </View>
  );
}

const styles = StyleSheet.create({
  map: { flexGrow: 1, minHeight: 120, maxHeight: 220 },
  types: { position: 'absolute', top: 6, right: 6 },
  address: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingHorizontal: 12 },
  street: { flex: 1 },
  readings: { flexDirection: 'row', alignItems: 'flex-end' },
  limit: { flex: 1, alignItems: 'center', gap: 1, paddingVertical: 7 },
  capitals: { textTransform: 'uppercase' },
});
