import { getVehicleTracking, type VehicleRecord } from '@/fleet/api/vehicles';

const EVERY = 1000;
/** Without a network a request lives for a minute. */
const MOST_OUT = 3;

/**
 * Asks each second where a vehicle is, until the function that it gives is called. A slow answer holds nothing up, and
 * one that was overtaken by a newer is dropped: the vehicle would jump back.
 */
export function followTracker(vindex: number, take: (record: VehicleRecord, askedAt: number) => void) {
  let isOver = false;
  let asked = 0;
  let taken = 0;
  let out = 0;

  async function ask() {
    if (out >= MOST_OUT) return;
    const turn = ++asked;
    const askedAt = Date.now();
    out += 1;
    const record = await getVehicleTracking(vindex, turn === 1).catch(() => null);
    out -= 1;
    if (isOver || !record || turn < taken) return;
    taken = turn;
    take(record, askedAt);
  }

  void ask();
  const timer = setInterval(() => void ask(), EVERY);
  return () => {
    isOver = true;
    clearInterval(timer);
  };
}
