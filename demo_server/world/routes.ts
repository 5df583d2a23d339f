import type { Spot } from '../types';
import { crossings, distanceKm, heading, type Road } from './city';
import { chance } from './random';

/** A way through the city in steps of at most 90 metres, with what a vehicle meets on it. */
export interface Route {
  km: number;
  spots: Spot[];
  /** Kilometres from the start at each spot. */
  at: Float64Array;
  /** Index into the city's streets, for the step that begins at each spot. */
  street: Uint16Array;
  limit: Uint8Array;
  /** Spots where the way turns off or meets a busy crossing, which every driver takes slowly. */
  slow: Uint8Array;
}

const STEP_KM = 0.09;
/** Part of the crossings where everybody has to slow down. */
const RED_LIGHTS = 0.16;
const towards = new Map<number, Int32Array>();
const routes = new Map<number, Route>();

/** For every crossing, the next one on the quickest way to `target`. */
function nextHops(target: number): Int32Array {
  const known = towards.get(target);
  if (known) return known;
  const next = new Int32Array(crossings.length).fill(-1);
  const cost = new Float64Array(crossings.length).fill(Infinity);
  const inLine = new Uint8Array(crossings.length);
  cost[target] = 0;
  const line = [target];
  for (let head = 0; head < line.length; head++) {
    const node = line[head] ?? target;
    inLine[node] = 0;
    for (const road of crossings[node]?.roads ?? []) {
      const total = (cost[node] ?? 0) + road.km / road.limit;
      if (total >= (cost[road.to] ?? 0)) continue;
      cost[road.to] = total;
      next[road.to] = node;
      if (!inLine[road.to]) line.push(road.to);
      inLine[road.to] = 1;
    }
  }
  towards.set(target, next);
  return next;
}

export function routeBetween(from: number, to: number): Route {
  const key = from * crossings.length + to;
  let route = routes.get(key);
  if (!route) routes.set(key, (route = lay(from, to)));
  return route;
}

function lay(from: number, to: number): Route {
  const next = nextHops(to);
  const start = crossings[from];
  if (!start) throw new Error(`No crossing ${from}`);
  const spots: Spot[] = [start.at];
  const at = [0];
  const street: number[] = [];
  const limit: number[] = [];
  const slow = [1];
  let km = 0;
  let node = from;
  let lastHeading = -1;
  for (let hops = 0; node !== to && hops < crossings.length; hops++) {
    const target = next[node] ?? -1;
    const here = crossings[node];
    const there = crossings[target];
    const road = here?.roads.find((candidate) => candidate.to === target);
    if (!here || !there || !road) break;
    const direction = heading(here.at, there.at);
    const turn = lastHeading < 0 ? 0 : Math.abs(((direction - lastHeading + 540) % 360) - 180);
    if (turn > 40) slow[slow.length - 1] = 1;
    lastHeading = direction;
    const steps = Math.ceil(road.km / STEP_KM);
    for (let step = 1; step <= steps; step++) {
      const part = step / steps;
      spots.push(alongRoad(here.at, road, there.at, part));
      km += distanceKm(spots[spots.length - 2] ?? here.at, spots[spots.length - 1] ?? there.at);
      at.push(km);
      street.push(road.street);
      limit.push(road.limit);
      slow.push(0);
    }
    if (chance(target) < RED_LIGHTS) slow[slow.length - 1] = 1;
    node = target;
  }
  slow[slow.length - 1] = 1;
  street.push(street[street.length - 1] ?? 0);
  limit.push(limit[limit.length - 1] ?? 40);
  return {
    km,
    spots,
    at: Float64Array.from(at),
    street: Uint16Array.from(street),
    limit: Uint8Array.from(limit),
    slow: Uint8Array.from(slow),
  };
}

/** Streets bend between two crossings. */
function alongRoad(a: Spot, road: Road, b: Spot, part: number): Spot {
  return part <= 0.5 ? mix(a, road.middle, part * 2) : mix(road.middle, b, part * 2 - 1);
}

export function mix(a: Spot, b: Spot, part: number): Spot {
  return [a[0] + (b[0] - a[0]) * part, a[1] + (b[1] - a[1]) * part];
}
