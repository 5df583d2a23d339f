/*
 * Holds each account's safety rules and finds when a trip first broke one. A trip is first matched
 * against the rule's vehicles, then cut into the stretches spent in the rule's areas. Those
 * stretches yield candidate moments: an entry, an exit, or driving too fast. The first candidate
 * that falls within the rule's days and hours is the answer. Zones, groups and waypoints are tied
 * to rules by lists of ids in text.
 */
import { OWNER } from './accounts';
import { DAY, realTime } from './days';
import type { Vehicle } from './fleet_types';
import type { Period, Trip } from './history';
import { perAccount } from './kept';
import { waypointsOf } from './waypoints';
import type { Fleet } from './world';
import { staysOf } from './zone_stays';
import { circleZone, zonesOf, type Zone } from './zones';

/** By the names that its fields have on the wire. */
export interface SafetyRule {
  id: number;
  rule_name: string;
  /** 0 everywhere, 1 geozones, 2 waypoints with `geo_distance` km around them. */
  geo_type: number;
  /**
   * Ids joined by commas, of zones or of waypoints depending on `geo_type`.
   */
  geo_id: string;
  geo_distance: number;
  /** 1 inside, 2 outside, 3 anywhere, 4 when entering, 5 when leaving. */
  geo_direction: number;
  /** "1" or "0" for each day from Sunday on. */
  valid_days: string;
  /**
   * Local time. A beginning later than the end means that the rule runs past midnight.
   */
  valid_time1: string;
  valid_time2: string;
  /** km/h; -1 the limit of the road, 2 any movement. */
  max_speed: number;
  /**
   * Per cent on top of the limit: 30 km/h with 10 lets 32 pass and catches 34.
   */
  speeding_tolerance: number;
  /** 1 the fleet, 2 groups, 3 vehicles. */
  target_type: number;
  /**
   * Ids joined by commas: of groups for 2, vehicle indexes for 3.
   */
  target_list: string;
  active: number;
  action: number;
  dosms: number;
  sms1: string;
  sms2: string;
  sms3: string;
  maillist: string;
}

const [ANYWHERE, ENTERING, LEAVING] = [3, 4, 5];
const ANY_MOVEMENT = 2;

/**
 * What a rule has unless it says otherwise: everywhere, every day, for the whole fleet. It is
 * spread before the rule's own fields, so those win.
 */
const plain = {
  geo_type: 0,
  geo_id: '',
  geo_distance: 0,
  geo_direction: ANYWHERE,
  max_speed: 0,
  speeding_tolerance: 0,
  valid_days: '1111111',
  valid_time1: '00:00:00',
  valid_time2: '23:59:00',
  target_type: 1,
  target_list: '',
  active: 1,
  action: 0,
  dosms: 0,
  sms1: '',
  sms2: '',
  sms3: '',
  maillist: '',
};

/**
 * Names of zones and groups are turned into ids when the rules are first asked for, so a later
 * renaming does not change what a rule covers. An account without vehicles has no rules.
 */
export const rulesOf = perAccount((fleet): SafetyRule[] => {
  const { account, groups } = fleet;
  if (!account.vehicles) return [];
  const rule = (id: number, rule_name: string, more: Partial<SafetyRule>) => ({ id, rule_name, ...plain, ...more });
  const night = { max_speed: ANY_MOVEMENT, valid_time1: '22:00:00', valid_time2: '05:00:00' };
  const usual = [
    rule(1, 'No driving from 22:00 to 05:00', night),
    rule(2, 'Never above 90 km/h', { max_speed: 90, maillist: account.id === OWNER ? '11' : '' }),
  ];
  if (account.id !== OWNER) return usual;
  const { zones } = zonesOf(fleet);
  // A name that no zone bears adds no id.
  const zone = (...names: string[]) => ({
    geo_type: 1,
    geo_id: idsOf(zones.filter(({ name }) => names.includes(name))),
  });
  const inGroup = (...names: string[]) => ({
    target_type: 2,
    target_list: idsOf(groups.filter(({ name }) => names.includes(name))),
  });
  const stations = waypointsOf(fleet).points.filter(({ name }) => name.startsWith('Station'));
  const workdays = { valid_days: '0111110' };
  return [
    ...usual,
    rule(3, '30 km/h in the port', {
      ...zone('Port'),
      geo_direction: 1,
      max_speed: 30,
      speeding_tolerance: 10,
      dosms: 1,
      sms1: '+237670001008',
    }),
    rule(4, 'Trucks keep out of the old quarter', {
      ...zone('Old quarter', 'Marché central'),
      geo_direction: ENTERING,
      ...inGroup('Trucks'),
      maillist: '11,12',
      dosms: 1,
      sms1: '+237670001008',
      sms2: '+237670001009',
    }),
    rule(5, 'Deliveries have left the depot', {
      ...zone('Dépôt Nord'),
      geo_direction: LEAVING,
      ...inGroup('Deliveries'),
      ...workdays,
      maillist: '12',
      valid_time1: '05:30:00',
      valid_time2: '20:00:00',
    }),
    rule(6, 'Calls at fuel stations', {
      geo_type: 2,
      geo_id: idsOf(stations),
      geo_distance: 0.2,
      geo_direction: ENTERING,
      maillist: '12',
    }),
    rule(7, '70 km/h outside our sites', {
      ...zone('Port', 'Dépôt Nord'),
      geo_direction: 2,
      max_speed: 70,
      speeding_tolerance: 5,
      ...inGroup('Trucks', 'Deliveries'),
    }),
    rule(8, 'Road limits', { max_speed: -1, speeding_tolerance: 15 }),
    rule(9, 'Company cars rest at the weekend', {
      max_speed: ANY_MOVEMENT,
      valid_days: '1000001',
      active: 0,
      action: 1,
      dosms: 1,
      sms1: '+237670001009',
      target_type: 3,
      target_list: idsOf(carsOf(fleet).slice(0, 3)),
    }),
  ];
});

const idsOf = (items: readonly { id: number }[]) => items.map(({ id }) => id).join(',');
/**
 * Puts the vehicle index under `id`, the key that `idsOf` reads.
 */
const carsOf = ({ vehicles }: Fleet) => vehicles.filter(({ type }) => type === 'Car').map(({ vindex: id }) => ({ id }));
/**
 * Compares whole items, so that 1 is not found in "11,12".
 */
const among = (list: string, id: number) => list.split(',').includes(String(id));

/** The moment at which a trip first broke a rule. */
export function brokenAt(fleet: Fleet, rule: SafetyRule, vehicle: Vehicle, trip: Trip, now: number) {
  // Gives undefined if the rule does not cover the vehicle or was kept throughout.
  const { target_type: target, target_list: targets, geo_direction: trigger } = rule;
  if (target === 2 && !among(targets, vehicle.group)) return undefined;
  if (target === 3 && !among(targets, vehicle.vindex)) return undefined;
  const whole = { from: trip.from.at, to: trip.to.at };
  const isEverywhere = !rule.geo_type || trigger === ANYWHERE;
  const stays = isEverywhere ? [whole] : staysOf(vehicle, areasOf(fleet, rule), whole, now);
  // A trip that starts inside an area has not entered it, and one that ends inside has not left
  // it, so stays touching the trip's own ends are dropped.
  const moments =
    trigger === ENTERING
      ? stays.flatMap(({ from }) => (from > whole.from ? [from] : []))
      : trigger === LEAVING
        ? stays.flatMap(({ to }) => (to < whole.to ? [to] : []))
        : tooFast(rule, vehicle, trip, trigger === 2 && !isEverywhere ? between(stays, whole) : stays);
  return moments.find((at) => isInForce(rule, at));
}

function areasOf(fleet: Fleet, { geo_type, geo_id, geo_distance }: SafetyRule): Zone[] {
  if (geo_type === 1) return zonesOf(fleet).zones.filter(({ id }) => among(geo_id, id));
  const points = waypointsOf(fleet).points.filter(({ id }) => among(geo_id, id));
  // The distance is in kilometres and the circle takes metres: 0.2 becomes 200.
  return points.map(({ name, lat, lng }) => circleZone(name, [lat, lng], geo_distance * 1000));
}

/** What is left of a period without some stays, which come by their beginnings. */
function between(stays: readonly Period[], { from, to }: Period): Period[] {
  // With 8 to 12 and stays 9 to 10 and 9.5 to 11, the gaps are 8 to 9 and 11 to 12.
  const gaps: Period[] = [];
  for (const stay of stays) {
    if (stay.from > from) gaps.push({ from, to: stay.from });
    // The maximum keeps a stay that lies within an earlier one from moving the start back.
    from = Math.max(from, stay.to);
  }
  return from < to ? [...gaps, { from, to }] : gaps;
}

function tooFast(rule: SafetyRule, vehicle: Vehicle, { drive }: Trip, stretches: readonly Period[]): number[] {
  if (rule.max_speed === ANY_MOVEMENT)
    return stretches.flatMap(({ from, to }) => {
      // Where any movement counts, the rule may also begin during the drive. From 21:30 to 22:40
      // under a rule from 22:00, the start is too early but the opening at 22:00 is a candidate.
      // The opening a day later serves trips that pass midnight.
      const [hours = 0, minutes = 0] = rule.valid_time1.split(':').map(Number);
      const opening = new Date(from).setHours(hours, minutes, 0, 0);
      return [from, ...[opening, opening + DAY].filter((at) => at > from && at < to)];
    });
  const most = 1 + rule.speeding_tolerance / 100;
  const moments: number[] = [];
  for (const { run, start } of drive.legs)
    run.speeds.forEach((speed, index) => {
      // A fixed speed comes first, then the vehicle's own limit, and the road's limit at that step
      // only if the vehicle has none.
      const limit = rule.max_speed > 0 ? rule.max_speed : vehicle.maxSpeed || (run.route.limit[index] ?? Infinity);
      if (speed * 3.6 <= limit * most) return;
      // `times` counts seconds from the start of the run, while `start` is in milliseconds of the
      // vehicle's own time, so the sum still has to be converted.
      const at = realTime(vehicle, Math.round(start + (run.times[index] ?? 0) * 1000));
      if (stretches.some(({ from, to }) => at >= from && at <= to)) moments.push(at);
    });
  return moments;
}

function isInForce({ valid_days, valid_time1, valid_time2 }: SafetyRule, at: number) {
  const date = new Date(at);
  const now = date.toTimeString().slice(0, 5);
  const [from, to] = [valid_time1.slice(0, 5), valid_time2.slice(0, 5)];
  // "HH:MM" sorts as text. For 22:00 to 05:00, 23:10 passes the first half and 04:00 the second,
  // while 12:00 fails both. Seconds are cut off, so the closing minute counts in full.
  const isTime = from <= to ? now >= from && now <= to : now >= from || now <= to;
  // The day is that of the moment itself: 02:00 on a Sunday night shift is judged by Sunday,
  // though the hours opened on Saturday.
  return isTime && valid_days[date.getDay()] === '1';
}
