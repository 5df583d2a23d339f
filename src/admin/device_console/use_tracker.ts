import { useEffect, useState } from 'react';

import { wsManager } from '@/core/socket/socket';
import type { PositionEvent } from '@/core/socket/socket_events';
import { useLoad } from '@/core/state/load';
import { getVehiclePositions } from '@/fleet/api/vehicles';

import type { AdminVehicle } from '../socket/types';
import { liveOfRecord, readLive, type LiveState } from './live_state';

/** A search finds every vehicle whose name holds the text. */
const MOST = 200;

/**
 * What the fleet knows of a tracker, and what it tells itself from now on. `name` is what the fleet is searched for,
 * `listed` what the server that holds the trackers' connections says of this one.
 */
export function useTracker(vindex: number, name: string, listed: AdminVehicle | undefined) {
  const { data: vehicle } = useLoad(name ? [vindex, name] : null, async () => {
    const found = await getVehiclePositions(null, name, { limit: MOST });
    return found.rows.find((one) => one.vindex === vindex) ?? null;
  });
  const [told, setTold] = useState<LiveState>();

  // It is the first to know that a connection has gone; whoever speaks last of it counts.
  const [lastListed, setLastListed] = useState<AdminVehicle>();
  if (listed !== lastListed) {
    setLastListed(listed);
    if (listed) setTold((before) => ({ ...before, cnx: listed.linked ? 1 : 0 }));
  }

  useEffect(() => {
    const take = (event: PositionEvent) => {
      if (event.vindex === vindex) setTold((before) => ({ ...before, ...readLive(event), ts: Date.now() }));
    };
    const stops = [wsManager.onPosition(take), wsManager.onTracking(take)];
    return () => stops.forEach((stop) => stop());
  }, [vindex]);

  // The fleet may answer after the tracker has spoken.
  const live: LiveState | undefined = vehicle || told ? { ...(vehicle && liveOfRecord(vehicle)), ...told } : undefined;
  return { vehicle: vehicle ?? undefined, live };
}
