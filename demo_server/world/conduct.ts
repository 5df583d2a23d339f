/** How a vehicle was driven, beyond what its alarms say. */
import { MINUTE, realTime } from './days';
import { SPEEDING_TOLERANCE } from './drive';
import type { Happening } from './events';
import type { Vehicle } from './fleet_types';
import { legsIn, recorded, topOf, type Period } from './history';

/** The times when its engine ran on at a stop, for longer than it takes to switch it off. */
export function idlingOf(vehicle: Vehicle, period: Period, now: number): Period[] {
  const known = recorded(vehicle, period, now);
  if (!known) return [];
  return legsIn(vehicle, { from: known.from - 30 * MINUTE, to: known.to })
    .filter(({ idles }) => idles > MINUTE)
    .map(({ end, idles }) => ({
      from: Math.max(known.from, realTime(vehicle, end)),
      to: Math.min(known.to, realTime(vehicle, end + idles)),
    }))
    .filter(({ from, to }) => from < to);
}

/** A drive raises one speeding alarm, at its first excess. This is what followed on that drive, up to `until`. */
export function speedingAfter({ vehicle, at }: Happening, until: number) {
  const legs = legsIn(vehicle, { from: at, to: at + 1 });
  let seconds = 0;
  for (const { run, start } of legs)
    run.speeds.forEach((speed, index) => {
      const [time = 0, next = time] = [run.times[index], run.times[index + 1]];
      const tooFast = speed * 3.6 > (run.route.limit[index] ?? 0) + SPEEDING_TOLERANCE;
      if (tooFast && realTime(vehicle, start + time * 1000) <= until) seconds += next - time;
    });
  return { top: topOf(vehicle, legs, until).speed, lasted: seconds * 1000 };
}

/** Points that an alarm costs, by its code. Those of the vehicle, such as a low battery, cost nothing. */
const PENALTIES: Record<number, number> = { 300: 40, 301: 12, 302: 4, 304: 8, 305: 6, 306: 6, 707: 12 };
const CAMERA_PENALTY = 3;
export const isOfCamera = ({ code }: Happening) => code >= 700 && code < 790;
const penaltyOf = (alarm: Happening) => PENALTIES[alarm.code] ?? (isOfCamera(alarm) ? CAMERA_PENALTY : 0);

/** From 0 to 100: what the alarms of 100 km cost is taken off. Who has driven less is not marked down for that. */
export function scoreOf(alarms: readonly Happening[], km: number): number {
  const points = alarms.reduce((all, alarm) => all + penaltyOf(alarm), 0);
  return Math.max(0, 100 - (points * 100) / Math.max(100, km));
}
