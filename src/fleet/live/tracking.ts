import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';

import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';

const POLL_EVERY = 5000;
/** After four misses what shows is old. */
export const OLD_AFTER = 4 * POLL_EVERY;

export interface Tracked {
  vehicle?: VehicleRecord;
  /** When it was last read, in ms. */
  readAt?: number;
  /** The last reply held no such vehicle, or there was none. */
  missing?: 'unknown' | 'unreachable';
  /** Why the last reading failed. */
  failed?: Error;
  reload: () => void;
}

/**
 * The record of one vehicle, read every 5 s while the screen is in view. What was read last stays when a reading fails;
 * nothing of it shows for another vehicle or account.
 */
export function useTracking(vindex: number): Tracked {
  const tracked = useLoad<{ vehicle: VehicleRecord; readAt: number } | null>(vindex, async (shown) => {
    const vehicle = await getVehicleTracking(vindex, !shown);
    return vehicle ? { vehicle, readAt: Date.now() } : (shown ?? null);
  });
  usePoll(tracked, POLL_EVERY);
  const { data, loading, failed, reload } = tracked;
  if (data) return { ...data, failed, reload };
  const missing = loading ? undefined : failed ? 'unreachable' : data === null ? 'unknown' : undefined;
  return { missing, failed, reload };
}
