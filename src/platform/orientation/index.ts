import { lockAsync, OrientationLock, unlockAsync } from 'expo-screen-orientation';

import type { Orientation } from './types';

// Both fail while the application has no window, and then there is nothing to turn.
export const OrientationModule: Orientation = {
  unlock: () => void unlockAsync().catch(() => {}),
  lockPortrait: () => void lockAsync(OrientationLock.PORTRAIT_UP).catch(() => {}),
};
