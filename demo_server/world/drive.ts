import type { Spot } from '../types';
import { heading } from './city';
import { chance } from './random';
import { mix, routeBetween, type Route } from './routes';

/** How a leg is driven: the part of the speed limit that the driver makes use of. */
export const MANNERS = { calm: 0.55, usual: 0.74, hasty: 1.3 };
export type Manner = keyof typeof MANNERS;
const MANNER_LIST = Object.keys(MANNERS) as Manner[];

/** A route with the moment and the speed at each of its spots. */
export interface Run {
  route: Route;
  seconds: number;
  /** Seconds from the start, at each spot. */
  times: Float64Array;
  /** Metres a second, at each spot. */
  speeds: Float64Array;
  /** First spot driven well above the limit, -1 when there is none. */
  speeding: number;
}

export interface Moment {
  spot: Spot;
  km: number;
  /** km/h */
  speed: number;
  limit: number;
  heading: number;
  street: number;
}

/** km/h above the limit from which the platform raises an alarm. */
export const SPEEDING_TOLERANCE = 10;
const NOWHERE: Spot = [0, 0];
const FASTER = 1.4;
const SLOWER = 2.2;
const TURNING = 5;
const runs = new Map<number, Run>();

export function runBetween(from: number, to: number, manner: Manner): Run {
  const key = (from * 10_000 + to) * 10 + MANNER_LIST.indexOf(manner);
  let run = runs.get(key);
  if (!run) runs.set(key, (run = drive(routeBetween(from, to), MANNERS[manner])));
  return run;
}

function drive(route: Route, boldness: number): Run {
  const count = route.spots.length;
  const speeds = new Float64Array(count);
  const times = new Float64Array(count);
  const metres = (index: number) => ((route.at[index + 1] ?? 0) - (route.at[index] ?? 0)) * 1000;
  for (let i = 0; i < count; i++)
    speeds[i] = route.slow[i] ? TURNING : ((route.limit[i] ?? 40) * boldness * flow(route, i)) / 3.6;
  speeds[0] = speeds[count - 1] = 0;
  for (let i = 1; i < count; i++)
    speeds[i] = Math.min(speeds[i] ?? 0, Math.sqrt((speeds[i - 1] ?? 0) ** 2 + 2 * FASTER * metres(i - 1)));
  for (let i = count - 2; i >= 0; i--)
    speeds[i] = Math.min(speeds[i] ?? 0, Math.sqrt((speeds[i + 1] ?? 0) ** 2 + 2 * SLOWER * metres(i)));
  for (let i = 1; i < count; i++)
    times[i] = (times[i - 1] ?? 0) + (2 * metres(i - 1)) / Math.max(0.5, (speeds[i] ?? 0) + (speeds[i - 1] ?? 0));
  const speeding = speeds.findIndex((speed, i) => speed * 3.6 > (route.limit[i] ?? 40) + SPEEDING_TOLERANCE);
  return { route, speeds, times, seconds: times[count - 1] ?? 0, speeding };
}

/** Traffic is denser here than there. */
const flow = (route: Route, index: number) => 0.8 + 0.32 * chance(route.street[index] ?? 0, index >> 2);

/** Where the vehicle is `seconds` after the start of the run. */
export function momentOf(run: Run, seconds: number): Moment {
  const { route, times, speeds } = run;
  let low = 0;
  let high = times.length - 1;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if ((times[middle] ?? 0) <= seconds) low = middle;
    else high = middle;
  }
  const [t0, t1] = [times[low] ?? 0, times[high] ?? 0];
  const [v0, v1] = [speeds[low] ?? 0, speeds[high] ?? 0];
  const a = route.spots[low] ?? NOWHERE;
  const b = route.spots[high] ?? a;
  const lasts = t1 - t0 || 1;
  const passed = Math.min(Math.max(seconds - t0, 0), lasts);
  const speed = v0 + ((v1 - v0) * passed) / lasts;
  const part = ((v0 + speed) * passed) / ((v0 + v1) * lasts || 1);
  const km = (route.at[low] ?? 0) + ((route.at[high] ?? 0) - (route.at[low] ?? 0)) * part;
  return {
    spot: mix(a, b, part),
    km,
    speed: speed * 3.6,
    limit: route.limit[low] ?? 40,
    heading: heading(a, b),
    street: route.street[low] ?? 0,
  };
}
