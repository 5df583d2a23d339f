import { useEffect, useEffectEvent, useState } from 'react';

import { useInView } from '@/core/navigation/in_view';
import { useKeyName, whileCurrent } from '@/core/state/current';

import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';

const POLL_EVERY = 5000;

interface Held {
  name: string | null;
  vehicle?: VehicleRecord;
  /** The last reply held no such vehicle, or there was none. */
  missing?: 'unknown' | 'unreachable';
}

/**
 * The record of one vehicle, read every 5 s while the screen is in view. What was read last stays when a reading fails;
 * nothing of it shows for another vehicle or account.
 */
export function useTracking(vindex: number): Omit<Held, 'name'> {
  const name = useKeyName(vindex);
  const isInView = useInView();
  const [held, setHeld] = useState<Held>({ name });
  const mine = held.name === name ? held : { name };
  const isKnown = useEffectEvent(() => mine.vehicle !== undefined);

  useEffect(() => {
    if (!isInView) return;
    let asked = 0;
    let answered = 0;
    const read = async (isFirst: boolean) => {
      const turn = ++asked;
      const isCurrent = whileCurrent();
      const vehicle = await getVehicleTracking(vindex, isFirst).catch(() => undefined);
      // Replies can overtake each other; -1 is set when this reading ends.
      if (answered < 0 || turn < answered || !isCurrent()) return;
      answered = turn;
      const missing = vehicle === undefined ? 'unreachable' : 'unknown';
      setHeld((last) => (vehicle ? { name, vehicle } : last.name === name && last.vehicle ? last : { name, missing }));
    };
    void read(!isKnown());
    const timer = setInterval(() => void read(false), POLL_EVERY);
    return () => {
      answered = -1;
      clearInterval(timer);
    };
  }, [vindex, name, isInView]);

  return mine;
}
