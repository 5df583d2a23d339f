import { Accuracy, hasServicesEnabledAsync, watchPositionAsync } from 'expo-location';

import type { Position } from './types';

const OPTIONS = {
  accuracy: Accuracy.High,
  timeInterval: 1000,
  // Closing it brings the application back to the front, where a drive asks for the position again, and so on for ever.
  mayShowUserSettingsDialog: false,
};

export const position: Position = {
  watch(onFix, onError, distanceInterval = 5) {
    let ended = false;
    let stop = () => {};
    const begin = async () => {
      const watch = await watchPositionAsync({ ...OPTIONS, distanceInterval }, ({ coords, timestamp }) => {
        if (ended) return;
        const { latitude, longitude, speed, heading, altitude, accuracy } = coords;
        onFix({
          latitude,
          longitude,
          speed: speed ?? undefined,
          heading: heading ?? undefined,
          altitude: altitude ?? undefined,
          accuracy: accuracy ?? undefined,
          timestamp,
        });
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
