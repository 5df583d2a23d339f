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
  async once({ accurate, maxAge }) {
    const known = await getLastKnownPositionAsync({ maxAge });
    if (known) return readFix(known);
    const accuracy = accurate ? Accuracy.High : Accuracy.Balanced;
    return readFix(await getCurrentPositionAsync({ accuracy, mayShowUserSettingsDialog: false }));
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
