/*
 * Tells a vehicle's past in two ways: as trips with their paths and alarms, and as pages of single
 * positions. Nothing is stored here; both are worked out on request from the planned legs and from
 * `stateAt`. `tripsIn` and `momentsOf` first cut the period with `recorded`, which also bounds the
 * work. Two clocks run side by side: legs and their speeds are in the vehicle's own time, while
 * periods, alarms and rows are in real time, so each comparison needs `ownTime` or `realTime`
 * first.
 */
import type { Spot } from '../types';
import { alarmName } from './alarm_table';
import { dateText } from './clock';
import {
  DAY,
  dayOf,
  isHeld,
  lastHeard,
  legsOf,
  MINUTE,
  offStreet,
  ownTime,
  realTime,
  stateAt,
  type Leg,
  type State,
} from './days';
import { happenings, type Happening } from './events';
import type { Vehicle } from './fleet_types';
import { fuelOf, fuelUsed } from './fuel';
import { addressOf, zoneAt } from './places';
import { driverName, speedLimit } from './records';
import type { Fleet } from './world';

/** Nobody keeps positions for longer, and nobody may make the server compute years of them. */
export const KEPT = 120 * DAY;
/**
 * These are milliseconds: a position every ten seconds on the move and every ten minutes at rest.
 */
const MOVING_EVERY = 10_000;
const STANDING_EVERY = 10 * MINUTE;
/**
 * How far to step ahead while it stands. Being a multiple of `MOVING_EVERY`, it keeps the times on
 * full ten seconds.
 */
const LOOK_EVERY = 20_000;

export interface Period {
  from: number;
  to: number;
}

/** The part of a period that the platform holds data for; nothing when it holds none. */
export function recorded(vehicle: Vehicle, { from, to }: Period, now: number): Period | undefined {
  const last = Math.min(to, lastHeard(vehicle, now));
  const first = Math.max(from, now - KEPT);
  // Written as a negation so that a bound that is not a number also gives nothing. With
  // `silentFrom` at 0 there are no data at all.
  return vehicle.silentFrom === 0 || !(first <= last) ? undefined : { from: first, to: last };
}

interface Drive {
  legs: Leg[];
  /** Numbers the drives of a day, to choose the form in which their path is sent. */
  number: number;
}

function drivesOf(vehicle: Vehicle, { from, to }: Period, shortestStop: number): Drive[] {
  const drives: Drive[] = [];
  let before: Leg | undefined;
  for (let day = dayOf(vehicle, ownTime(vehicle, from)); day <= dayOf(vehicle, ownTime(vehicle, to)); day++)
    for (const leg of legsOf(vehicle, day)) {
      // A leg that merely touches the edge of the period is left out.
      if (realTime(vehicle, leg.end) <= from || realTime(vehicle, leg.start) >= to) continue;
      // A shorter stop does not end a drive. With a minimum of five minutes, a stop of four joins
      // the legs, and one of exactly five parts them. With 0, as `legsIn` asks, legs that do not
      // overlap stay apart.
      if (before && leg.start - before.end < shortestStop) drives.at(-1)?.legs.push(leg);
      else drives.push({ legs: [leg], number: leg.number + day });
      before = leg;
    }
  return drives;
}

/** The legs that reach into a period. */
export const legsIn = (vehicle: Vehicle, period: Period) => drivesOf(vehicle, period, 0).flatMap(({ legs }) => legs);

/** A drive from one stop to the next, as the history and the reports both tell it. */
export interface Trip {
  drive: Drive;
  from: State;
  to: State;
  km: number;
  /** How long the vehicle stood afterwards, up to the end of the period. */
  stopped: number;
  /** The highest speed, and when it was driven. */
  top: { speed: number; at: number };
  alarms: Happening[];
}

/** The trips of a period: drives between stops that last at least `stopMinutes`. */
export function tripsIn(fleet: Fleet, vehicle: Vehicle, period: Period, stopMinutes: number, now: number): Trip[] {
  const known = recorded(vehicle, period, now);
  if (!known) return [];
  const drives = drivesOf(vehicle, known, stopMinutes * MINUTE);
  // Of a drive over midnight each day has its own part.
  const startOf = ({ legs }: Drive) => Math.max(realTime(vehicle, legs[0]?.start ?? 0), known.from);
  // A hold without an end is still going on, so no drive is told beyond its beginning.
  const heldFrom = vehicle.holds.find(({ to }) => to === undefined)?.from ?? Infinity;
  return drives.map((drive, index) => {
    const next = drives[index + 1];
    // Whichever comes first: the arrival, the open hold or the end of the period.
    const end = Math.min(realTime(vehicle, drive.legs.at(-1)?.end ?? 0), heldFrom, known.to);
    const [from, to] = [stateAt(vehicle, startOf(drive)), stateAt(vehicle, end)];
    // After the last drive the stop lasts to the end of the period: arrival at 11:40 and an end at
    // 12:00 give twenty minutes.
    const stopped = Math.max(0, (next ? startOf(next) : known.to) - end);
    const alarms = happenings(fleet, vehicle, from.at, end);
    return { drive, from, to, km: to.km - from.km, stopped, top: topOf(vehicle, drive.legs, end, from.at), alarms };
  });
}

export const tripsOf = (fleet: Fleet, vehicle: Vehicle, period: Period, stopMinutes: number, now: number) =>
  tripsIn(fleet, vehicle, period, stopMinutes, now).map((trip) => tripRow(fleet, vehicle, trip));

/**
 * Turns a trip into the row that is sent: kilometres and minutes are rounded only here, so average
 * speed and fuel come from the exact figures.
 */
function tripRow(fleet: Fleet, vehicle: Vehicle, trip: Trip) {
  const { drive, from: a, to: b, km, stopped, alarms } = trip;
  const [start, end, top] = [a.at, b.at, trip.top.speed];
  const count = (code: number) => alarms.filter((alarm) => alarm.code === code).length;
  const spots = pathOf(vehicle, trip);
  const minutes = (end - start) / MINUTE;
  const place = (state: State) => addressOf(state.spot, state.street, zoneAt(fleet, state.spot));
  const used = fuelUsed(vehicle, km);
  // The platform sends paths in two forms, and now and then it has none of a vehicle that can lose the network.
  const form = drive.number % 11;
  // A steady vehicle skips this case and, 4 being even, gets an encoded path. Form 9 leaves the
  // path empty too, but sends the spots under `gps`; the other odd forms give pairs as text.
  const lost = form === 4 && !vehicle.steady;
  // A function, so that the text is built only for the forms that use it.
  const pairs = () => spots.map(([lat, lng]) => `${lat.toFixed(5)}:${lng.toFixed(5)}`).join('!');
  return {
    startDate: dateText(start),
    stopDate: dateText(end),
    startLoc: place(a),
    stopLoc: place(b),
    startLat: a.spot[0],
    startLng: a.spot[1],
    stopLat: b.spot[0],
    stopLng: b.spot[1],
    dist: round(km, 2),
    elapRun: round(minutes, 1),
    elapStp: round(stopped / MINUTE, 1),
    avgSpeed: minutes ? Math.round(km / (minutes / 60)) : 0,
    maxSpeed: Math.round(top),
    totalGPS: Math.ceil((end - start) / MOVING_EVERY),
    fuelUsed: round(used, 2),
    fuelODO: round(fuelUsed(vehicle, b.km), 1),
    strMileage: round(a.km, 1),
    stopMileage: round(b.km, 1),
    overspeed: count(301),
    engineHours: round(minutes / 60, 2),
    zImpact: count(300),
    zBraking: count(304),
    zAccel: count(305),
    zCornering: count(306),
    zIdling: count(302),
    maxspeed_inagglo: Math.round(Math.min(top, 62)),
    maxspeed_outagglo: Math.round(top),
    total_speeding_inagglo: 0,
    total_speeding_outagglo: count(301),
    driverName: driverName(fleet, vehicle, start) || '?',
    path: lost || form === 9 ? '' : form % 2 ? pairs() : encodePath(spots),
    ...(form === 9 ? { gps: spots.map(([lat, lng]) => ({ lat, lng })) } : {}),
    alarms: alarms.map((alarm) => {
      // Place and speed are those at the moment of the alarm, not those of the trip's ends.
      const state = stateAt(vehicle, alarm.at);
      const [lat, lng] = state.spot;
      return { typ: alarm.code, lat, lng, dat: dateText(alarm.at), loc: place(state), spe: state.speed };
    }),
  };
}

export function pathOf(vehicle: Vehicle, { drive, from, to }: Trip): Spot[] {
  // Turned into own time once, because the times of a route count in seconds from the leg's start
  // in that time.
  const [since, until] = [ownTime(vehicle, from.at), ownTime(vehicle, to.at)];
  // Both ends count, so a trip cut by the period or by a hold shows just the part that was driven
  // in it.
  const isDriven = (at: number) => at >= since && at <= until;
  return drive.legs.flatMap(({ run, start }) =>
    run.route.spots
      .filter((_, index) => isDriven(start + (run.times[index] ?? 0) * 1000))
      .map((spot, index) => offStreet(vehicle, run, run.route.at[index] ?? 0, spot)),
  );
}

export function topOf(vehicle: Vehicle, legs: readonly Leg[], end: number, from = -Infinity): Trip['top'] {
  const [since, until] = [ownTime(vehicle, from), ownTime(vehicle, end)];
  // Without any speed in the span the answer is 0 at the start of the first leg.
  let [fastest, own] = [0, legs[0]?.start ?? 0];
  for (const { run, start } of legs)
    for (let index = 0; index < run.speeds.length; index++) {
      const speed = run.speeds[index] ?? 0;
      const at = start + (run.times[index] ?? 0) * 1000;
      // Of equal speeds the earliest stays, since only a higher one replaces it.
      if (speed > fastest && at >= since && at <= until) [fastest, own] = [speed, at];
    }
  // Speeds are in metres per second until here: 20 becomes 72 km/h.
  return { speed: fastest * 3.6, at: realTime(vehicle, Math.round(own)) };
}

const round = (value: number, digits: number) => Math.round(value * 10 ** digits) / 10 ** digits;

/** Encoded polyline with five decimals. */
export function encodePath(spots: readonly Spot[]): string {
  let text = '';
  const last = [0, 0];
  for (const spot of spots)
    spot.forEach((degrees, axis) => {
      // Rounded before the difference is taken, so that rounding errors do not add up along the
      // path.
      const value = Math.round(degrees * 1e5);
      // Latitude and longitude each count from their own last value; the first spot counts from
      // zero and so is written in full.
      const step = value - (last[axis] ?? 0);
      last[axis] = value;
      // Moves the sign into the lowest bit, which keeps small steps short in both directions: 20
      // becomes 40, and -3 becomes 5.
      let rest = step < 0 ? ~(step << 1) : step << 1;
      // Five bits at a time, lowest first, with 32 added while more follow. 40 gives 8 + 32 + 63 =
      // 103, then 1 + 63 = 64, which reads "g@".
      for (; rest >= 32; rest >>= 5) text += String.fromCharCode((32 | (rest & 31)) + 63);
      text += String.fromCharCode(rest + 63);
    });
  return text;
}

/** Recorded positions, oldest first: often while it drives, seldom while it stands, and one for each alarm. */
export function momentsOf(fleet: Fleet, vehicle: Vehicle, period: Period, now: number) {
  const known = recorded(vehicle, period, now);
  if (!known) return [];
  const alarms = happenings(fleet, vehicle, known.from, known.to);
  const moments: { at: number; alarm?: Happening }[] = [];
  // Makes the first look count as overdue, so a period begins with a position even if the vehicle
  // stands.
  let sent = -Infinity;
  let wasMoving = false;
  let next = 0;
  for (let at = Math.ceil(known.from / MOVING_EVERY) * MOVING_EVERY; at <= known.to;) {
    // Alarms up to this moment go in before its position, which keeps the list in order of time.
    // This relies on `happenings` giving them oldest first.
    for (let alarm = alarms[next]; alarm && alarm.at <= at; alarm = alarms[++next])
      moments.push({ at: alarm.at, alarm });
    const { moving } = stateAt(vehicle, at);
    // `wasMoving` adds one more position after a drive, the one at which the vehicle has come to
    // rest.
    if (moving || wasMoving || at - sent >= STANDING_EVERY) {
      moments.push({ at });
      sent = at;
    }
    wasMoving = moving;
    at += moving ? MOVING_EVERY : LOOK_EVERY;
  }
  return moments;
}

export function pointsOf(fleet: Fleet, vehicle: Vehicle, period: Period, start: number, limit: number, now: number) {
  // The whole period is walked for the total, but the costlier rows are made for the page alone. A
  // start beyond the end gives no rows and still the right total.
  const moments = momentsOf(fleet, vehicle, period, now);
  const page = moments.slice(start, start + limit);
  return { total: moments.length, rows: page.map(({ at, alarm }) => pointRow(fleet, vehicle, at, alarm)) };
}

/**
 * An alarm's row has the same fields as any other; only `evn` and `alm` tell them apart.
 */
function pointRow(fleet: Fleet, vehicle: Vehicle, at: number, alarm?: Happening) {
  const state = stateAt(vehicle, at);
  const engine = state.engine ? '1' : '0';
  return {
    lat: round(state.spot[0], 6),
    lng: round(state.spot[1], 6),
    dt: dateText(at),
    spe: state.speed,
    lim: speedLimit(vehicle, state),
    dir: state.heading,
    odo: round(state.km, 1),
    fuel: round(fuelOf(vehicle, state), 1),
    evn: alarm ? alarmName(alarm.code) : '',
    alm: alarm ? 1 : 0,
    drv: driverName(fleet, vehicle, at),
    loc: addressOf(state.spot, state.street, zoneAt(fleet, state.spot)),
    inp: `${engine}${engine}${engine}0`,
    out: [isHeld(vehicle, at) ? 1 : 0, ...vehicle.outputs.slice(1)].join(''),
  };
}
