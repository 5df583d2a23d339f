import type { Spot } from '../types';
import { crossings } from './city';
import { momentOf, runBetween, type Manner, type Run } from './drive';
import type { Vehicle } from './fleet_types';
import { between, chance, pick } from './random';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** One drive from a stop to the next. Moments are in the vehicle's own time (see `ownTime`). */
export interface Leg {
  number: number;
  run: Run;
  start: number;
  end: number;
  /** How long the engine runs on after the arrival. */
  idles: number;
}

/** What a vehicle's clock and odometer say. */
export interface Reading {
  at: number;
  km: number;
  /** What the odometer showed at the last stop. */
  stopKm: number;
}

export interface State extends Reading {
  spot: Spot;
  speed: number;
  limit: number;
  heading: number;
  street: number;
  moving: boolean;
  engine: boolean;
  /** When the vehicle began to move or to stand. */
  since: number;
}

const SWITCHING_OFF = 40_000;

const plans = new WeakMap<Vehicle, Map<number, Leg[]>>();
const distances = new WeakMap<Vehicle, Map<number, number>>();

export function dayOf(vehicle: Vehicle, own: number): number {
  return Math.floor((own - vehicle.habit.begins * HOUR) / DAY);
}

/** What the vehicle does on one of its days, always the same for the same day. */
export function legsOf(vehicle: Vehicle, day: number): Leg[] {
  let days = plans.get(vehicle);
  if (!days) plans.set(vehicle, (days = new Map()));
  let legs = days.get(day);
  if (!legs) {
    if (days.size > 60) days.clear();
    days.set(day, (legs = plan(vehicle, day)));
  }
  return legs;
}

function plan(vehicle: Vehicle, day: number): Leg[] {
  const { habit } = vehicle;
  // Day 0 was a Thursday.
  if (!habit.hours || (day + 3) % 7 >= habit.days) return [];
  const begins = day * DAY + habit.begins * HOUR;
  return habit.every ? timetable(vehicle, begins, habit.every) : rounds(vehicle, day, begins);
}

function timetable({ habit, calls }: Vehicle, begins: number, every: number): Leg[] {
  return Array.from({ length: (habit.hours * 60) / every }, (_, number) => {
    const run = runBetween(calls[number % 2] ?? 0, calls[1 - (number % 2)] ?? 0, 'calm');
    const start = Math.round(begins + number * every * MINUTE);
    return { number, run, start, end: Math.round(start + run.seconds * 1000), idles: SWITCHING_OFF };
  });
}

/** From the depot to one call after another, with a meal halfway, and back when the shift is nearly over. */
function rounds({ vindex, habit, calls }: Vehicle, day: number, begins: number): Leg[] {
  const legs: Leg[] = [];
  const [depot = 0, ...others] = calls;
  let time = begins + between(1, 20, vindex, day, 1) * MINUTE;
  const ends = time + habit.hours * HOUR;
  let meal = time + (habit.hours / 2) * HOUR;
  let from = depot;
  do {
    const number = legs.length;
    const elsewhere = others.filter((call) => call !== from);
    const to = time < ends - 50 * MINUTE && elsewhere.length ? pick(elsewhere, vindex, day, number, 2) : depot;
    const mood = chance(vindex, day, number, 3);
    const manner: Manner = mood < habit.hasty ? 'hasty' : mood > 0.6 ? 'calm' : 'usual';
    const run = runBetween(from, to, manner);
    const end = Math.round(time + run.seconds * 1000);
    let stop = between(habit.stops[0], habit.stops[1], vindex, day, number, 4) * MINUTE;
    if (end > meal) [stop, meal] = [Math.max(stop, between(40, 70, vindex, day, 2) * MINUTE), Infinity];
    stop = Math.max(6 * MINUTE, Math.min(stop, ends - 20 * MINUTE - end));
    const lingers = to !== depot && chance(vindex, day, number, 5) < 0.05;
    const idles = lingers ? Math.min(stop * 0.6, 20 * MINUTE) : SWITCHING_OFF;
    legs.push({ number, run, start: Math.round(time), end, idles });
    time = end + stop;
    from = to;
  } while (from !== depot);
  return legs;
}

/** The vehicle's own time stands still while its engine is cut, so that it goes on from where it was stopped. */
export function ownTime(vehicle: Vehicle, now: number): number {
  let own = now;
  for (const hold of vehicle.holds) if (hold.from < now) own -= Math.min(hold.to ?? now, now) - hold.from;
  return own;
}

/** What a vehicle would do if its engine weren't cut lies further ahead than anybody looks. */
const SOME_DAY = 3650 * DAY;

export function realTime(vehicle: Vehicle, own: number): number {
  let real = own;
  for (const hold of vehicle.holds)
    if (hold.from < real) real += hold.to === undefined ? SOME_DAY : hold.to - hold.from;
  return real;
}

export const isHeld = ({ holds }: Vehicle, at: number) =>
  holds.some(({ from, to = Infinity }) => from <= at && at < to);

/** When the platform last heard of the vehicle. Short gaps come by themselves, as on a real mobile network. */
export function lastHeard(vehicle: Vehicle, now: number): number {
  if (vehicle.silentFrom !== undefined && now > vehicle.silentFrom) return vehicle.silentFrom;
  const hour = Math.floor(now / HOUR);
  if (vehicle.steady || chance(vehicle.vindex, hour, 6) > 0.05) return now;
  const gap = hour * HOUR + between(5, 25, vehicle.vindex, hour, 7) * MINUTE;
  return now > gap && now < gap + 25 * MINUTE ? gap : now;
}

/** Where the vehicle is and what it does, known to the platform or not. */
export function stateAt(vehicle: Vehicle, at: number): State {
  const own = ownTime(vehicle, at);
  const day = dayOf(vehicle, own);
  const legs = legsOf(vehicle, day);
  let leg: Leg | undefined;
  for (let i = legs.length - 1; i >= 0 && !leg; i--) if ((legs[i]?.start ?? 0) <= own) leg = legs[i];
  const held = vehicle.holds.find((hold) => hold.from <= at && (hold.to === undefined || hold.to > at));
  const before = kmBefore(vehicle, day);
  if (!leg) {
    const depot = crossings[vehicle.calls[0] ?? 0]?.at ?? [0, 0];
    const since = realTime(vehicle, restingSince(vehicle, day));
    const spot = parked(vehicle, depot, 1);
    const rest = { speed: 0, limit: 40, heading: 0, street: streetAt(vehicle.calls[0] ?? 0) };
    return { at, spot, ...rest, moving: false, engine: false, since, km: before, stopKm: before };
  }
  const moment = momentOf(leg.run, (own - leg.start) / 1000);
  const driving = own < leg.end;
  const moving = driving && !held;
  let km = before + moment.km;
  for (const done of legs) if (done.number < leg.number) km += done.run.route.km;
  const standing = held ? held.from : leg.end;
  return {
    at,
    spot: offStreet(vehicle, leg.run, moment.km, moment.spot),
    speed: moving ? Math.round(moment.speed) : 0,
    limit: moment.limit,
    heading: moment.heading,
    street: moment.street,
    moving,
    engine: !held && (driving || own < leg.end + leg.idles),
    since: moving ? realTime(vehicle, leg.start) : held ? standing : realTime(vehicle, standing),
    km,
    stopKm: driving ? km - moment.km : km,
  };
}

/** The end of the last shift before a day, which may lie behind a weekend. */
function restingSince(vehicle: Vehicle, day: number): number {
  for (let ago = 1; ago <= 3; ago++) {
    const last = legsOf(vehicle, day - ago).at(-1);
    if (last) return last.end;
  }
  return (vehicle.odometerDay - 4) * DAY + between(8, 17, vehicle.vindex, 10) * HOUR;
}

/** Kilometres up to the start of a day, counted onwards or back from the day of the known figure. */
function kmBefore(vehicle: Vehicle, day: number): number {
  let known = distances.get(vehicle);
  if (!known) distances.set(vehicle, (known = new Map()));
  known.set(vehicle.odometerDay, vehicle.odometer);
  const exact = known.get(day);
  if (exact !== undefined) return exact;
  const days = [...known.keys()];
  let from = days.reduce((best, one) => (Math.abs(one - day) < Math.abs(best - day) ? one : best));
  let km = known.get(from) ?? 0;
  while (from < day) known.set(from + 1, (km += kmOf(vehicle, from++)));
  while (from > day) known.set(from - 1, (km -= kmOf(vehicle, --from)));
  return km;
}

/** Corrects the odometer, as if it had always counted on from the new figure. */
export function setOdometer(vehicle: Vehicle, now: number, km: number) {
  vehicle.odometer += km - stateAt(vehicle, now).km;
  distances.delete(vehicle);
}

const kmOf = (vehicle: Vehicle, day: number) => legsOf(vehicle, day).reduce((sum, leg) => sum + leg.run.route.km, 0);

const streetAt = (crossing: number) => crossings[crossing]?.roads[0]?.street ?? 0;

/** Vehicles leave the roadway for a parking place of their own, so that several at one depot can be told apart. */
export function offStreet(vehicle: Vehicle, run: Run, km: number, spot: Spot): Spot {
  const fromEnd = Math.min(km, run.route.km - km);
  return fromEnd >= 0.06 ? spot : parked(vehicle, spot, 1 - fromEnd / 0.06);
}

function parked(vehicle: Vehicle, [lat, lng]: Spot, part: number): Spot {
  const reach = 0.00042 * part;
  return [lat + (chance(vehicle.vindex, 8) - 0.5) * 2 * reach, lng + (chance(vehicle.vindex, 9) - 0.5) * 2 * reach];
}
