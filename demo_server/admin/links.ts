/** Which trackers hold a connection to the platform just now, and since when. */
import { OWNER } from '../world/accounts';
import { HOUR, lastHeard, MINUTE } from '../world/days';
import type { Vehicle } from '../world/fleet_types';
import { perWorld } from '../world/kept';
import { chance } from '../world/random';
import type { World } from '../world/world';

export interface Link {
  linked: boolean;
  /** When it came, or went. */
  since: number;
  /** Number of the connection, -1 for none. */
  socket: number;
}

/** A mobile network hands its trackers on every so often: each is gone for some seconds then. */
const RENEWED_EVERY = 12 * MINUTE;
const RENEWED_IN = 6000;

const linksOf = perWorld(() => ({
  known: new Map<Vehicle, Link>(),
  /** What was cut off on purpose, with the moment at which it is back. */
  cut: new Map<Vehicle, number>(),
  /** After a command for all, each comes back at a moment of its own. */
  all: { from: 0, longest: 0 },
  last: 4000,
}));

/** Somebody has closed its connection or restarts it: until it is back, it reports nothing. */
export function isCutOff(world: World, vehicle: Vehicle, now: number): boolean {
  const { cut, all } = linksOf(world);
  const back = all.from + all.longest * chance(vehicle.vindex, all.from % 1000, 701);
  return now < Math.max(back, cut.get(vehicle) ?? 0);
}

function isLinked(world: World, vehicle: Vehicle, now: number): boolean {
  if (isCutOff(world, vehicle, now) || lastHeard(vehicle, now) !== now) return false;
  const isCast = vehicle.account === OWNER && vehicle.steady;
  return isCast || (now + vehicle.vindex * 7919) % RENEWED_EVERY >= RENEWED_IN;
}

/**
 * Other than the map, which calls a vehicle connected while it reports every few minutes, this follows each connection
 * by the second.
 */
export function linkOf(world: World, vehicle: Vehicle, now: number): Link {
  const links = linksOf(world);
  const linked = isLinked(world, vehicle, now);
  let link = links.known.get(vehicle);
  if (link?.linked !== linked) {
    const since = link ? now : linked ? now - chance(vehicle.vindex, 702) * HOUR : lastHeard(vehicle, now);
    link = { linked, since, socket: linked ? (links.last += 1) : -1 };
    links.known.set(vehicle, link);
  }
  return link;
}

export const cutLink = (world: World, vehicle: Vehicle, now: number, lasts: number) =>
  void linksOf(world).cut.set(vehicle, now + lasts);

export const cutAllLinks = (world: World, now: number, longest: number) =>
  void (linksOf(world).all = { from: now, longest });
