/*
 * Keeps the latest known position of one vehicle, fed from two sides: tracking replies, asked
 * again every five seconds, and the socket's position and tracking messages. Both are turned into
 * the same shape and written to one store, which the hook returns to its caller. Whatever lacks a
 * fix leaves the former position standing.
 */
import { useEffect, useState } from 'react';

import { useLatestInView } from '@/core/navigation/in_view';
import { wsManager } from '@/core/socket/socket';
import type { PositionEvent } from '@/core/socket/socket_events';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { createStore, useStore } from '@/core/state/store';
import { readNews, type VehicleRecord } from '@/fleet/api/vehicle_record';
import { getVehicleTracking } from '@/fleet/api/vehicles';
import { placeAt } from '@/fleet/shared/place';
import type { Coordinate } from '@/platform/map/types';

const POLL_EVERY = 5000;

export interface LivePosition extends Coordinate {
  spe: number;
  dir: number;
  loc: string;
  /** 0 where there is none. */
  maxsp: number;
}

/** Undefined for a record without a fix. */
function positionIn(told: Partial<VehicleRecord>, formerLimit = 0): LivePosition | undefined {
  const { lt, lg, spe = 0, dir = 0, loc = '', maxsp } = told;
  const place = placeAt(lt, lg);
  // A missing or zero limit falls back to the former one: after a row with 90, a message with only
  // place and speed 95 still gives 90.
  return place && { ...place, spe, dir, loc, maxsp: maxsp || formerLimit };
}

/** As the server's replies and the socket tell it, whichever came last. Give the caller a `key` per vehicle. */
export function useLivePosition(vindex: number) {
  const [position] = useState(() => createStore<LivePosition | undefined>(undefined));
  const tracked = useLoad(vindex, () => getVehicleTracking(vindex));
  usePoll(tracked, POLL_EVERY);

  const row = tracked.data;
  // Runs when a new row arrives. The former limit is not passed here, so the row's own limit
  // counts, or 0.
  useEffect(() => position.set((row && positionIn(row)) ?? position.get()), [position, row]);
  useEffect(() => {
    const take = (message: PositionEvent) => {
      if (message.vindex !== vindex) return;
      const before = position.get();
      // News without a place is dropped whole, its speed included: after 95 at a known place, a
      // message with only speed 7 leaves 95.
      position.set(positionIn(readNews(message), before?.maxsp) ?? before);
    };
    const subscriptions = [wsManager.onPosition(take), wsManager.onTracking(take)];
    return () => subscriptions.forEach((end) => end());
  }, [position, vindex]);

  return useLatestInView(useStore(position));
}
