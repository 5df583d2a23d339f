import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useInView } from '@/core/navigation/in_view';
import { TruckMarker } from '@/fleet/shared/truck_marker';
import { TONES } from '@/kit';
import { MapView, Polyline } from '@/platform/map';
import type { Coordinate, MapHandle, MapType } from '@/platform/map/types';

import type { DriveSession } from '../session/drive_session';
import { placeOf } from '../session/readings';
import { useSpeed } from './readouts';
import { speedColor } from './speed_gauge';
import { useLive } from './use_live';

const DOUALA: Coordinate = { latitude: 4.05, longitude: 9.7 };
const SPAN = 0.02;
const PACE = 400;

interface DriveMapProps {
  session: DriveSession;
  mapType: MapType;
  /** The phone is the tracker: its own dot shows how sure the place is. */
  isPhone: boolean;
}

export function DriveMap({ session, mapType, isPhone }: DriveMapProps) {
  const t = useT();
  const map = useFollowingMap(session);
  const [start] = useState(() => ({
    ...(session.target.get() ?? DOUALA),
    latitudeDelta: SPAN,
    longitudeDelta: SPAN,
  }));
  return (
    <MapView
      ref={map}
      accessibilityLabel={t('Map')}
      style={StyleSheet.absoluteFill}
      initialRegion={start}
      mapType={mapType}
      dark
      showsUserLocation={isPhone}
    >
      <Way session={session} />
      <Truck session={session} />
    </MapView>
  );
}

/** Moves with the vehicle, without being drawn for it. */
function useFollowingMap(session: DriveSession) {
  const map = useRef<MapHandle>(null);
  const isInView = useInView();
  useEffect(() => {
    if (!isInView) return;
    const follow = () => {
      const center = session.target.get();
      if (center) map.current?.animateCamera({ center }, PACE);
    };
    follow();
    return session.target.subscribe(follow);
  }, [session, isInView]);
  return map;
}

function Way({ session }: { session: DriveSession }) {
  const { points, shown } = useLive(session.trail);
  return shown > 1 && <Polyline coordinates={points} shown={shown} color={TONES.red} width={3} />;
}

function Truck({ session }: { session: DriveSession }) {
  const record = useLive(session.record);
  const { speed, limit } = useSpeed(session);
  const place = record && placeOf(record);
  return place && <TruckMarker place={place} heading={record.dir ?? 0} color={speedColor(speed, limit)} glide={PACE} />;
}
