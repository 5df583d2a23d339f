import { Vibration } from 'react-native';

import type { Ring } from './types';

export const ring: Ring = (pattern) => {
  Vibration.vibrate(pattern, true);
  return () => Vibration.cancel();
};
