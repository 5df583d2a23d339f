import { readDate } from '@/core/time/days';
import { fleetZone } from '@/core/time/fleet_clock';
import { msSince } from '@/core/time/since';

const MINUTE = 60_000;
/** Of the vehicles heard last. Older ones may have spoken before the clocks were changed. */
const REMEMBERED = 8;
/** A phone's clock may be wrong by this much, and the fleet is still in its zone. */
const OWN_WITHIN = 25;
/** A fix that comes in later than this was held up on its way, and tells no zone. */
const FRESH_WITHIN = 3;
/** The zones that are no whole hours from UTC. */
const ODD_ZONES = [-570, -210, -150, 210, 270, 330, 345, 390, 525, 570, 630, 765, 825];
/** A server that works off what has piled up lags, and all vehicles with it: not for so long by the same. */
const LAGS_FOR = 3 * MINUTE;
/** By the same means within so many minutes. */
const STEADY_WITHIN = 0.25;
/** A fleet that was heard in the phone's own zone hardly ever leaves it. */
const STAYS_FOR = 120 * MINUTE;

/**
 * Finds out the fleet's time zone, which no answer of the server names: gives the function that is told each fix as it
 * comes in. One that was there before could be from any time, and a single vehicle's clock can be wrong. So three
 * vehicles have to agree, or all that are connected, and most of those that were heard, for a minute. What is further
 * west may also be late, and takes longer.
 */
export function watchZone(keep: (zone: number | undefined) => unknown) {
  /** Undefined for the phone's own zone, NaN for none; the latest comes last. */
  const zones = new Map<number, number | undefined>();
  let common: number | undefined;
  let since = 0;
  /** How far ahead of UTC the freshest fix was since then. */
  let freshest = 0;
  /** The phone's zone when the fleet was last heard in it. */
  let shared: number | undefined;

  return (vindex: number, date: string, connected: number) => {
    const now = Date.now();
    const own = -new Date(now).getTimezoneOffset();
    const ahead = (Date.parse(`${date.replace(' ', 'T')}Z`) - now) / MINUTE;
    // What was written just before the clocks were changed is right by the phone's calendar alone.
    const age = (now - (readDate(date)?.getTime() ?? NaN)) / MINUTE;
    const isShared = Math.abs(ahead - own) < OWN_WITHIN;
    const isOwn = isShared || Math.abs(age) < OWN_WITHIN;
    const zone = isOwn ? undefined : zoneOf(ahead);

    zones.delete(vindex);
    zones.set(vindex, zone);
    for (const oldest of zones.keys()) if (zones.size > REMEMBERED) zones.delete(oldest);
    const agreeing = [...zones.values()].filter((one) => Object.is(one, zone)).length;
    if (agreeing <= zones.size / 2) return;
    const mayLag = (zone ?? own) < (fleetZone.get() ?? own);
    if (zone !== common || (mayLag && ahead > freshest + STEADY_WITHIN)) {
      since = now;
      freshest = ahead;
    }
    common = zone;
    if (isShared) shared = own;

    if (zone === fleetZone.get() || Number.isNaN(zone) || (agreeing < 3 && agreeing < connected)) return;
    const wait = !mayLag ? MINUTE : !isOwn && shared === own ? STAYS_FOR : LAGS_FOR;
    if (msSince(since) < wait || (mayLag && ahead < freshest - STEADY_WITHIN)) return;
    fleetZone.set(zone);
    keep(zone);
  };
}

/** The zone whose clocks are so many minutes ahead of UTC. */
function zoneOf(ahead: number) {
  const zone = [Math.round(ahead / 60) * 60, ...ODD_ZONES].find((one) => Math.abs(ahead - one) < FRESH_WITHIN);
  return zone !== undefined && Math.abs(zone) <= 14 * 60 ? zone : NaN;
}
