import { getRandomBytes } from 'expo-crypto';

import type { RandomBytes } from './types';

export const randomBytes: RandomBytes = (count) => {
  try {
    return getRandomBytes(count);
  } catch {
    return Uint8Array.from({ length: count }, () => Math.floor(Math.random() * 256));
  }
};
