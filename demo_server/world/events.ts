import { dayOf, legsOf, MINUTE, ownTime, realTime, stateAt, type Leg } from './days';
import type { Vehicle } from './fleet_types';
import { inZone } from './places';
import { chance, pick } from './random';
import type { Fleet } from './world';
import { restrictedZones } from './zones';

export interface Happening {
  vehicle: Vehicle;
  code: number;
  at: number;
  /** Tells two of the same moment apart and names its captures. */
  key: number;
  zone: string;
}

/** What the camera sees on the road is more usual than what it sees of the driver. */
const CAMERA_ALARMS = [719, 719, 720, 720, 720, 720, 721, 721, 721, 721, 704, 705, 707];
/** One of each, in the order in which a watchful unit meets them through a day. */
export const CAMERA_KINDS = [719, 704, 720, 707, 721, 705, 722, 711, 703, 706, 708];

const RAISED_FOR = 2 * MINUTE;

type Planned = Omit<Happening, 'at' | 'vehicle'> & { own: number };
const planned = new WeakMap<Vehicle, Map<number, Planned[]>>();

/** Alarms of a vehicle between two moments, oldest first. They follow from its drives, so they can be found again. */
export function happenings(fleet: Fleet, vehicle: Vehicle, from: number, to: number): Happening[] {
  const last = Math.min(to, vehicle.silentFrom ?? to);
  const found: Happening[] = [];
  if (last >= from)
    for (let day = dayOf(vehicle, ownTime(vehicle, from)); day <= dayOf(vehicle, ownTime(vehicle, last)); day++)
      for (const { own, ...event } of eventsOf(fleet, vehicle, day)) {
        const at = realTime(vehicle, own);
        if (at >= from && at <= last) found.push({ ...event, vehicle, at });
      }
  const { standing } = vehicle;
  if (standing && standing.from >= from && standing.from <= to)
    found.push({ vehicle, code: standing.code, at: standing.from, key: vehicle.vindex, zone: '' });
  for (const { at, code } of vehicle.raised ?? [])
    if (at >= from && at <= to) found.push({ vehicle, code, at, key: vehicle.vindex, zone: '' });
  return found.sort((a, b) => a.at - b.at);
}

function eventsOf(fleet: Fleet, vehicle: Vehicle, day: number): Planned[] {
  let days = planned.get(vehicle);
  if (!days) planned.set(vehicle, (days = new Map()));
  let events = days.get(day);
  if (!events) {
    if (days.size > 60) days.clear();
    days.set(day, (events = legsOf(vehicle, day).flatMap((leg) => during(fleet, vehicle, day, leg))));
  }
  return events;
}

function during(fleet: Fleet, vehicle: Vehicle, day: number, leg: Leg): Planned[] {
  const { run, start, end, number, idles } = leg;
  const events: Planned[] = [];
  const luck = (kind: number) => chance(vehicle.vindex, day, number, kind);
  const add = (code: number, own: number, zone = '') =>
    events.push({ code, own: Math.round(own), key: day * 1000 + number * 10 + events.length, zone });
  const along = (kind: number) => start + (end - start) * (0.15 + 0.7 * luck(kind));
  if (run.speeding >= 0) add(301, start + (run.times[run.speeding] ?? 0) * 1000);
  if (luck(41) < 0.07) add(pick([304, 305, 306], vehicle.vindex, day, number, 42), along(43));
  if (vehicle.unit?.watchful) add(CAMERA_KINDS[number % CAMERA_KINDS.length]!, along(46));
  else if (vehicle.cameras && luck(44) < 0.12) add(pick(CAMERA_ALARMS, vehicle.vindex, day, number, 45), along(46));
  if (luck(47) < 0.0005) add(300, along(48));
  if (idles > 10 * MINUTE) add(302, end + 10 * MINUTE);
  // A fleet of thousands does without zone alarms: finding them means following every street that it took.
  if (fleet.vehicles.length > 500) return events;
  // Only calls in restricted zones count: driving through, or the daily way to the depot, would fill the list.
  const { spots } = run.route;
  for (const zone of restrictedZones(fleet)) {
    const inside = (index: number) => inZone(zone, spots[index] ?? [0, 0]);
    if (inside(0) || !inside(spots.length - 1)) continue;
    add(1004, start + (run.times[spots.findIndex((_, i) => inside(i))] ?? 0) * 1000, zone.name);
  }
  return events;
}

/** Alarms that are on at this moment. */
export function activeAlarms(vehicle: Vehicle, now: number, { speed, limit } = stateAt(vehicle, now)): number {
  const standing = vehicle.standing && vehicle.standing.from <= now ? 1 : 0;
  const raised = vehicle.raised?.some(({ at }) => at <= now && now - at < RAISED_FOR) ? 1 : 0;
  return standing + raised + (speed > limit + 10 ? 1 : 0);
}
