/*
 * Keeps the readers in a set, so that a test can send them a reading with `feel` and count who
 * still listens.
 */
import type { Accelerometer } from './types';

type Reader = Parameters<Accelerometer['watch']>[0];

const readers = new Set<Reader>();

export const accelerometer: Accelerometer & { watching(): number; feel: Reader } = {
  watch(onReading) {
    readers.add(onReading);
    return () => void readers.delete(onReading);
  },
  watching: () => readers.size,
  feel: (x, y, z) => readers.forEach((reader) => reader(x, y, z)),
};
