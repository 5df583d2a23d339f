import type { Position } from './types';

export const position: Position = {
  watch(onFix, onError) {
    if (!('geolocation' in navigator)) {
      onError('This browser has no position.');
      return () => {};
    }
    const id = navigator.geolocation.watchPosition(
      ({ coords, timestamp }) => {
        const { latitude, longitude, speed, heading, altitude, accuracy } = coords;
        onFix({
          latitude,
          longitude,
          speed: speed ?? undefined,
          // Of a standing device it is no number.
          heading: heading === null || Number.isNaN(heading) ? undefined : heading,
          altitude: altitude ?? undefined,
          accuracy,
          timestamp,
        });
      },
      ({ message }) => onError(message),
      { enableHighAccuracy: true, maximumAge: 1000 },
    );
    return () => navigator.geolocation.clearWatch(id);
  },
};
