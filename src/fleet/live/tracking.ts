import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';

import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';

const POLL_EVERY = 5000;

interface Tracked {
  vehicle?: VehicleRecord;
  /** The last reply held no such vehicle, or there was none. */
  missing?: 'unknown' | 'unreachable';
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
  if (tracked.data) return { vehicle: tracked.data };
  return { missing: tracked.failed ? 'unreachable' : tracked.data === null ? 'unknown' : undefined };
}
