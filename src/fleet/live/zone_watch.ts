import { fleetZone } from '@/core/time/fleet_clock';

const MINUTE = 60_000;
/** Of the vehicles heard last. Older ones may have spoken before the clocks were changed. */
const REMEMBERED = 8;
/** A phone's clock may be wrong by this much, and the fleet is still in its zone. */
const OWN_WITHIN = 25;
/** A fix that comes in later than this was held up on its way, and tells no zone. */
const FRESH_WITHIN = 3;

/**
 * Finds out the fleet's time zone, which no answer of the server names: gives the function that is told each fix as it
 * comes in. One that was there before could be from any time, and a single vehicle's clock can be wrong. So three
 * vehicles have to agree, and most of those that were heard; in a smaller fleet all that are connected, for a minute.
 */
export function watchZone(keep: (zone: number | undefined) => unknown) {
  /** The latest comes last. */
  const zones = new Map<number, number>();
  let lastZone: number | undefined;
  let since = 0;

  return (vindex: number, date: string, connected: number) => {
    const now = new Date();
    const own = -now.getTimezoneOffset();
    const ahead = (Date.parse(`${date.replace(' ', 'T')}Z`) - now.getTime()) / MINUTE;
    const isOwn = Math.abs(ahead - own) < OWN_WITHIN;
    const zone = isOwn ? own : Math.round(ahead / 15) * 15;
    if (!isOwn && !(Math.abs(ahead - zone) < FRESH_WITHIN && Math.abs(zone) <= 14 * 60)) return;

    zones.delete(vindex);
    zones.set(vindex, zone);
    for (const oldest of zones.keys()) if (zones.size > REMEMBERED) zones.delete(oldest);
    if (zone !== lastZone) since = now.getTime();
    lastZone = zone;

    const found = isOwn ? undefined : zone;
    if (found === fleetZone.get()) return;
    const agreeing = [...zones.values()].filter((one) => one === zone).length;
    const areEnough = agreeing > 2 || (agreeing >= connected && now.getTime() - since > MINUTE);
    if (!areEnough || agreeing <= zones.size / 2) return;
    fleetZone.set(found);
    keep(found);
  };
}
