import type { Fix, Position } from './types';

function readFix({ coords, timestamp }: GeolocationPosition): Fix {
  const { latitude, longitude, speed, heading, altitude, accuracy } = coords;
  return {
    latitude,
    longitude,
    speed: speed ?? undefined,
    // Of a standing device it is no number.
    heading: heading === null || Number.isNaN(heading) ? undefined : heading,
    altitude: altitude ?? undefined,
    accuracy,
    timestamp,
  };
}

export const position: Position = {
  async isAllowed() {
    const known = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined);
    return known?.state === 'granted';
  },
  once: ({ accurate, maxAge, timeout }) =>
    new Promise((answer, fail) => {
      const options = { enableHighAccuracy: accurate, maximumAge: maxAge, timeout };
      if (!('geolocation' in navigator)) fail(new Error('This browser has no position.'));
      else
        navigator.geolocation.getCurrentPosition(
          (place) => answer(readFix(place)),
          ({ message }) => fail(new Error(message)),
          options,
        );
    }),
  watch(onFix, onError) {
    if (!('geolocation' in navigator)) {
      onError('This browser has no position.');
      return () => {};
    }
    const id = navigator.geolocation.watchPosition(
      (place) => onFix(readFix(place)),
      ({ message }) => onError(message),
      { enableHighAccuracy: true, maximumAge: 1000 },
    );
    return () => navigator.geolocation.clearWatch(id);
  },
};
