import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  hasServicesEnabledAsync,
  watchPositionAsync,
  type LocationObject,
} from 'expo-location';

import type { Fix, Position } from './types';

const OPTIONS = {
  accuracy: Accuracy.High,
  timeInterval: 1000,
  // Closing it brings the application back to the front, where a drive asks for the position again, and so on for ever.
  mayShowUserSettingsDialog: false,
};

/** Metres of accuracy that only a satellite's position has. */
const BY_SATELLITE = 30;

function readFix({ coords, timestamp }: LocationObject): Fix {
  const { latitude, longitude, speed, heading, altitude, accuracy } = coords;
  return {
    latitude,
    longitude,
    speed: speed ?? undefined,
    heading: heading ?? undefined,
    altitude: altitude ?? undefined,
    accuracy: accuracy ?? undefined,
    timestamp,
  };
}

export const position: Position = {
  isAllowed: async () => (await getForegroundPermissionsAsync()).granted,
  async once({ accurate, maxAge, timeout }) {
    const known = await getLastKnownPositionAsync({ maxAge });
    // What another question has left there may come from the nearest mast.
    if (known && (!accurate || (known.coords.accuracy ?? Infinity) <= BY_SATELLITE)) return readFix(known);
    const accuracy = accurate ? Accuracy.High : Accuracy.Balanced;
    const fresh = getCurrentPositionAsync({ accuracy, mayShowUserSettingsDialog: false });
    if (!known) return readFix(await fresh);
    // A rough position is still better than none.
    const late = new Promise<LocationObject>((answer) => setTimeout(() => answer(known), timeout));
    return readFix(await Promise.race([fresh.catch(() => known), late]));
  },
  watch(onFix, onError, distanceInterval = 5) {
    let ended = false;
    let stop = () => {};
    const begin = async () => {
      const watch = await watchPositionAsync({ ...OPTIONS, distanceInterval }, (location) => {
        if (!ended) onFix(readFix(location));
      });
      stop = () => watch.remove();
      if (ended) return stop();
      // The watch says nothing of a receiver that is switched off: it only stays silent.
      if (!(await hasServicesEnabledAsync()) && !ended) onError('The position is switched off in the settings.');
    };
    begin().catch((error: unknown) => !ended && onError(error instanceof Error ? error.message : String(error)));
    return () => {
      ended = true;
      stop();
    };
  },
};
