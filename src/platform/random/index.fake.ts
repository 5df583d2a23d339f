import type { RandomBytes } from './types';

let made = 0;

/** Never the same, and the same in every run. */
export const randomBytes: RandomBytes = (count) => {
  made++;
  return Uint8Array.from({ length: count }, (_, at) => (at < count - 4 ? 0 : made >>> (8 * (count - 1 - at))));
};
