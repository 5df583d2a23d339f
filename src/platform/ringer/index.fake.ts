import type { Ring } from './types';

/** The patterns that ring now. */
export const ringing = new Set<number[]>();

export const ring: Ring = (pattern) => {
  ringing.add(pattern);
  return () => void ringing.delete(pattern);
};
