import { createStore, useStore } from '@/core/state/store';

import type { ScanMethod } from '../api/records';
import { recordVisit } from '../engine/patrol';

export interface Scan {
  method: ScanMethod;
  code: string;
  /** Where a made-up scan takes place. */
  spot?: { lat: number; lng: number; accuracy_m: number };
}

/**
 * A scan waits for its position, and is lost if the patrol ends before. It goes on when its screen is left, so this
 * outlives the screen.
 */
const recording = createStore(false);

export const useRecording = () => useStore(recording);

/** Null for a second press, and when nothing could be recorded. */
export async function record({ method, code, spot }: Scan, answer?: string) {
  if (recording.get()) return null;
  recording.set(true);
  return recordVisit(method, code, answer, spot)
    .catch(() => null)
    .finally(() => recording.set(false));
}
