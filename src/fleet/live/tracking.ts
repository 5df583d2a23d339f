import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';

import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';

const POLL_EVERY = 5000;

export interface Tracked {
  vehicle?: VehicleRecord;
  /** The last reply held no such vehicle, or there was none. */
  missing?: 'unknown' | 'unreachable';
  /** Why the last reading failed. */
  failed?: Error;
}

/**
 * The record of one vehicle, read every 5 s while the screen is in view. What was read last stays when a reading fails;
 * nothing of it shows for another vehicle or account.
 */
export function useTracking(vindex: number): Tracked {
  const tracked = useLoad<VehicleRecord | null>(
    vindex,
    async (shown) => (await getVehicleTracking(vindex, !shown)) ?? shown ?? null,
  );
  usePoll(tracked, POLL_EVERY);
  const { data, failed } = tracked;
  if (data) return { vehicle: data, failed };
  return { missing: failed ? 'unreachable' : data === null ? 'unknown' : undefined, failed };
}
