import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import type { TripAlarm } from '@/fleet/api/history';
import { regionAround } from '@/fleet/shared/alarm_map';
import { positionOf } from '@/fleet/shared/vehicle_position';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { MapTypeSwitch } from '@/kit';
import { MapView } from '@/platform/map';
import type { MapType } from '@/platform/map/types';

import type { TraceCamera } from './camera';
import { AlarmMarkers, MovingMarker, PlayedPath, TripLines, TripMarkers } from './map_layers';
import type { TracePlayer } from './player';
import { coordinatesToShow, type Trace } from './trace';

const DEFAULT_REGION = { latitude: 4.0511, longitude: 9.7679, latitudeDelta: 0.5, longitudeDelta: 0.5 };
interface TraceMapProps {
  camera: TraceCamera;
  trace: Trace;
  vindex: number;
  player: TracePlayer;
  hiddenTrips: ReadonlySet<number>;
  alarms: readonly TripAlarm[];
  /** Draws the way that the player has gone. */
  showsPlayed: boolean;
  mapType: MapType;
  onMapType: (type: MapType) => void;
}

export function TraceMap({ camera, trace, vindex, mapType, onMapType, ...layers }: TraceMapProps) {
  const { player, hiddenTrips, alarms, showsPlayed } = layers;
  const { take } = camera;
  const t = useT();
  const { isDark } = useTheme();
  const { getVehicle } = useVehicles('getVehicle');
  const [start] = useState(() => {
    const first = coordinatesToShow(trace)[0] ?? positionOf(getVehicle(vindex) ?? {});
    return first ? regionAround(first.latitude, first.longitude) : DEFAULT_REGION;
  });
  return (
    <View style={styles.frame} onLayout={() => camera.begin(coordinatesToShow(trace))}>
      <MapView
        ref={take}
        accessibilityLabel={t('Map')}
        style={StyleSheet.absoluteFill}
        initialRegion={start}
        mapType={mapType}
        dark={isDark}
      >
        <TripLines paths={trace.paths} hiddenTrips={hiddenTrips} />
        {showsPlayed && <PlayedPath trace={trace} player={player} />}
        <TripMarkers trips={trace.trips} hiddenTrips={hiddenTrips} />
        <AlarmMarkers alarms={alarms} />
        <MovingMarker points={trace.points} player={player} />
      </MapView>
      <MapTypeSwitch mapType={mapType} onChange={onMapType} style={styles.types} />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  types: { position: 'absolute', top: 8, right: 8 },
});
