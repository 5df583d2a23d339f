/*
 * Builds the record of a vehicle as clients receive it, live or whole, and keeps track of who
 * drove it when. A live record first settles the moment the vehicle was last heard, then derives
 * state, alarms, zone and address from that one moment. The whole record adds what is fitted to
 * the vehicle. Drivers are resolved by time through the list of former drivers, which a handover
 * extends. Distances of the day rest on a cached reading at midnight.
 */
import { dateText, midnight } from './clock';
import { DAY, lastHeard, stateAt, type State } from './days';
import { activeAlarms } from './events';
import type { Vehicle } from './fleet_types';
import { fuelOf } from './fuel';
import { addressOf, zoneAt } from './places';
import { chance } from './random';
import type { Fleet } from './world';

const round = (value: number, digits: number) => Math.round(value * 10 ** digits) / 10 ** digits;

/** The part of a vehicle's record that changes while it drives; the realtime socket sends exactly this. */
export function liveRecord(fleet: Fleet, vehicle: Vehicle, now: number) {
  // Everything below is told as of this moment, not `now`: a vehicle out of contact keeps its last
  // position and time. Being unconnected also outranks an alarm in `mood`.
  const at = lastHeard(vehicle, now);
  const state = stateAt(vehicle, at);
  const connected = at === now;
  const alarms = activeAlarms(vehicle, at, state);
  const zone = zoneAt(fleet, state.spot);
  const mood = !connected ? 'u' : alarms ? 'b' : '';
  return {
    vindex: vehicle.vindex,
    tag: vehicle.tag,
    lt: round(state.spot[0], 6),
    lg: round(state.spot[1], 6),
    spe: state.speed,
    dir: state.heading,
    dt: dateText(at),
    sdt: dateText(at).slice(5, 16),
    loc: addressOf(state.spot, state.street, zone),
    zone,
    cnx: connected ? 1 : 0,
    rmode: state.moving ? 1 : 0,
    dtrun: dateText(state.since),
    spcss: `trk_${state.moving ? 'play' : 'pause'}${mood}`,
    alm: alarms,
    maxsp: speedLimit(vehicle, state),
    drv: driverName(fleet, vehicle),
    odo: round(state.km, 1),
    event: alarms ? 'Alarm' : state.moving ? 'Location report' : 'Stopped',
    pw: power(vehicle, state, at, connected),
  };
}

/** The same as the realtime socket writes it. TRACKING answers whoever follows the vehicle or commands it. */
export function liveLine(verb: 'POSITION' | 'TRACKING', fleet: Fleet, vehicle: Vehicle, now: number) {
  // The index goes in front of the JSON, so it is taken out of the record.
  const { vindex, ...record } = liveRecord(fleet, vehicle, now);
  return `${verb}|${vindex}|${JSON.stringify(record)}`;
}

/**
 * The stricter of the two counts: a vehicle held to 80 on a road of 50 gets 50. Without a limit of
 * its own, or with 0, the road decides.
 */
export function speedLimit(vehicle: Vehicle, state: State): number {
  return vehicle.maxSpeed ? Math.min(vehicle.maxSpeed, state.limit) : state.limit;
}

/**
 * Takes the first entry that ends after `at`, so the list has to run from the oldest handover to
 * the latest. At the very moment of a handover the next driver already counts.
 */
const formerDriver = ({ formerDrivers = [] }: Vehicle, at: number) => formerDrivers.find(({ until }) => at < until);

export const driverAt = (vehicle: Vehicle, at: number) => (formerDriver(vehicle, at) ?? vehicle).driver;

/** Who drove it in a period. */
export function driversIn(vehicle: Vehicle, { from, to }: { from: number; to: number }) {
  // Only changes strictly inside the period bring in another driver; the one at its beginning is
  // always looked up. The set merges somebody who drove twice.
  const changes = (vehicle.formerDrivers ?? []).map(({ until }) => until).filter((at) => at > from && at < to);
  return new Set([from, ...changes].map((at) => driverAt(vehicle, at)));
}

/**
 * With the default of Infinity no handover lies ahead, so the present driver is named. A former
 * driver who is no longer in the fleet still has the name saved at the handover.
 */
export const driverName = (fleet: Fleet, vehicle: Vehicle, at = Infinity): string =>
  fleet.drivers.get(driverAt(vehicle, at))?.name ?? formerDriver(vehicle, at)?.name ?? '';

/** From now on: what was driven before stays with whoever drove. */
export function handOver(fleet: Fleet, vehicle: Vehicle, driver: number, now: number) {
  if (driver === vehicle.driver) return;
  // The name has to be taken before `driver` changes below, or the former entry would carry the
  // new driver's name.
  const former = { driver: vehicle.driver, name: driverName(fleet, vehicle), until: now };
  vehicle.formerDrivers = [...(vehicle.formerDrivers ?? []), former];
  vehicle.driver = driver;
}

/**
 * The reading at midnight per vehicle. It holds for one night and one odometer value, so setting
 * the odometer makes it be computed again.
 */
const mornings = new WeakMap<Vehicle, { night: number; odometer: number; km: number }>();
/**
 * Shared by all vehicles, so that midnight is worked out again only when a moment falls outside
 * the current day.
 */
let tonight = { until: 0, from: 0 };

function kmAtMidnight(vehicle: Vehicle, at: number): number {
  if (at < tonight.from || at >= tonight.until) tonight = { from: midnight(at), until: midnight(at) + DAY };
  const known = mornings.get(vehicle);
  if (known?.night === tonight.from && known.odometer === vehicle.odometer) return known.km;
  const { km } = stateAt(vehicle, tonight.from);
  mornings.set(vehicle, { night: tonight.from, odometer: vehicle.odometer, km });
  return km;
}

/**
 * The varying figures come from `chance` with the vehicle's index, so asking again for the same
 * moment gives the same answer. Satellites range from 5 to 13 and change by the minute, the signal
 * from 2 to 5 by five minutes. A reading of 1200.4 km at midnight and 1234.9 now makes a `dist` of
 * 34.5.
 */
function power(vehicle: Vehicle, state: State, at: number, connected: boolean) {
  const fuel = fuelOf(vehicle, state);
  const flat = vehicle.standing?.code === 200;
  return {
    acc: state.engine ? 1 : 0,
    eng: state.engine ? 1 : 0,
    sat: 1,
    satView: 5 + Math.floor(chance(vehicle.vindex, Math.floor(at / 60_000)) * 9),
    gprs: connected ? 1 : 0,
    gsm: connected ? 2 + Math.floor(chance(vehicle.vindex, Math.floor(at / 300_000) + 64) * 4) : 0,
    batt: flat ? 15 : state.engine ? 100 : 88 + Math.floor(chance(vehicle.vindex, 65) * 12),
    vbatt: flat ? 10.9 : round((state.engine ? 13.8 : 12.4) + chance(vehicle.vindex, 61) * 0.4, 1),
    fuel: round(fuel, 1),
    unit: 'L',
    level: Math.round((fuel / vehicle.tank) * 100),
    dist: round(Math.max(0, state.km - kmAtMidnight(vehicle, at)), 1),
    ain1: state.engine ? Math.round(82 + chance(vehicle.vindex, 62) * 12) : 0,
    ou1: vehicle.outputs[0],
    ou2: vehicle.outputs[1],
    ou3: vehicle.outputs[2],
    in1: vehicle.lock.door,
    in2: 0,
  };
}

/** The whole record, as the fleet list and the tracking call give it. */
export function fullRecord(fleet: Fleet, vehicle: Vehicle, now: number) {
  const fitted = {
    tag2: vehicle.tag2,
    typ: vehicle.type,
    phone: fleet.drivers.get(vehicle.driver)?.phone ?? '',
    cam: vehicle.cameras ? 1 : 0,
    chn: vehicle.cameras,
    imei: vehicle.imei,
    can: vehicle.can,
    x_immo: vehicle.immobiliser ? 1 : 0,
    lca: vehicle.carAlarm ? 1 : 0,
    medias: vehicle.cameras * 9,
    medias_today: vehicle.cameras ? Math.floor(chance(vehicle.vindex, 63) * 6) : 0,
  };
  // Such a vehicle has no position to tell, so it gets a short record with -1 for speed and mode,
  // and no state is computed.
  if (vehicle.silentFrom === 0)
    return { vindex: vehicle.vindex, tag: vehicle.tag, lt: 0, lg: 0, spe: -1, cnx: 0, rmode: -1, alm: 0, ...fitted };
  // Thousands of these are made for one reply: adding to the record is several times cheaper than spreading both.
  return Object.assign(liveRecord(fleet, vehicle, now), fitted);
}
