/*
 * Tells what a vehicle's tank did day by day: its levels, what was filled, burnt and lost, and the
 * events that show in it. `fuelDays` walks from midnight to midnight, `fuelDay` takes a finished
 * day from memory or has it worked out, and `readDay` sums it up from two readings and the events
 * between them. Finished days are kept per vehicle until its odometer or thirst changes. A day
 * still under way is worked out anew at each request.
 */
import { midnight } from './clock';
import { dayOf, lastHeard, legsOf, ownTime, realTime, stateAt, type Reading } from './days';
import type { Vehicle } from './fleet_types';
import { fuelOf, fuelUsed, refilled } from './fuel';
import { theftsIn } from './fuel_thefts';
import { KEPT } from './history';
import { chance } from './random';

export const LOW = 20;
export const CRITICAL = 10;

/**
 * The position of a type is the last digit of an event's id, so a change of order changes the ids.
 */
export const FUEL_EVENTS = ['refill', 'loss', 'theft', 'low_level', 'critical', 'sensor_fault'] as const;

/** Something that the levels of a tank show. */
export interface FuelEvent {
  id: number;
  vehicle: Vehicle;
  type: (typeof FUEL_EVENTS)[number];
  at: number;
  /** Litres in the tank before and after. */
  before: number;
  after: number;
}

/** A vehicle's tank on one day, in litres. */
export interface FuelDay {
  /** The midnight at which it begins. */
  day: number;
  start: number;
  end: number;
  min: number;
  max: number;
  refill: number;
  burnt: number;
  /**
   * Litres that went by loss or theft; `burnt` does not include them.
   */
  lost: number;
  km: number;
  events: FuelEvent[];
}

export const percent = (vehicle: Vehicle, litres: number) => (litres / vehicle.tank) * 100;

interface Kept {
  /** What the days were worked out for. */
  odometer: number;
  thirst: number;
  days: Map<number, FuelDay>;
  /** Where the latest of them ended, which is where the next one begins. */
  last?: Reading;
}

/**
 * Weak, so that the kept days go when the vehicle itself does.
 */
const known = new WeakMap<Vehicle, Kept>();

/** The days from one moment to another that the platform has readings of, oldest first. */
export function fuelDays(vehicle: Vehicle, from: number, to: number, now: number): FuelDay[] {
  const last = Math.min(to, lastHeard(vehicle, now));
  const days: FuelDay[] = [];
  // Starts at a midnight even if `from` falls within the day, so the first day is counted from its
  // beginning.
  for (let day = midnight(Math.max(from, now - KEPT)); day <= last; day = midnight(day, 1)) {
    const found = fuelDay(vehicle, day, lastHeard(vehicle, now));
    if (found) days.push(found);
  }
  return days;
}

function fuelDay(vehicle: Vehicle, day: number, heard: number): FuelDay | undefined {
  const until = midnight(day, 1);
  if (day >= heard) return undefined;
  // Not kept, since its end moves on with each new message.
  if (until > heard) return readDay(vehicle, stateAt(vehicle, day), stateAt(vehicle, heard));
  const { odometer, thirst } = vehicle;
  let kept = known.get(vehicle);
  // Also true when nothing is kept yet. A changed odometer or thirst shifts all levels, so all
  // days are dropped.
  if (kept?.odometer !== odometer || kept.thirst !== thirst)
    known.set(vehicle, (kept = { odometer, thirst, days: new Map() }));
  let found = kept.days.get(day);
  if (!found) {
    // When days are asked for in order, one day's closing reading opens the next, which saves
    // working out a state.
    const first = kept.last?.at === day ? kept.last : stateAt(vehicle, day);
    kept.last = stateAt(vehicle, until);
    kept.days.set(day, (found = readDay(vehicle, first, kept.last)));
  }
  return found;
}

function readDay(vehicle: Vehicle, first: Reading, last: Reading): FuelDay {
  const events = eventsBetween(vehicle, first, last);
  const [start, end] = [fuelOf(vehicle, first), fuelOf(vehicle, last)];
  // The ends alone would miss what lies between: from 200 down to 90, filled to 340 and ending at
  // 300 gives 90 and 340.
  let [min, max, lost] = [Math.min(start, end), Math.max(start, end), 0];
  for (const { type, before, after } of events) {
    min = Math.min(min, before, after);
    max = Math.max(max, before, after);
    if (isLoss(type)) lost += before - after;
  }
  const km = last.km - first.km;
  const refill = refilled(vehicle, first, last);
  return { day: first.at, start, end, min, max, refill, burnt: fuelUsed(vehicle, km), lost, km, events };
}

export const isLoss = (type: FuelEvent['type']) => type === 'loss' || type === 'theft';

function eventsBetween(vehicle: Vehicle, first: Reading, last: Reading): FuelEvent[] {
  const events: FuelEvent[] = [];
  for (const { at, litres, stolen } of theftsIn(vehicle, first.at, last.at)) {
    // The reading at that moment already lacks the stolen litres, so they are added back for the
    // level before.
    const after = fuelOf(vehicle, stateAt(vehicle, at));
    events.push(eventOf(vehicle, stolen ? 'theft' : 'loss', at, after + litres, after));
  }
  const [from, to] = [ownTime(vehicle, first.at), ownTime(vehicle, last.at)];
  // A leg under way at the start is counted from its own beginning, hence the kilometres of the
  // last stop.
  let km = first.stopKm;
  for (let day = dayOf(vehicle, from); day <= dayOf(vehicle, to); day++)
    for (const { start, end, run, number } of legsOf(vehicle, day)) {
      // A leg belongs to the day in which it ends, so one over midnight is not told twice.
      if (end <= from || end > to) continue;
      // At both ends of a leg `km` equals `stopKm`, so these readings can be put together without
      // asking for a state.
      const leaves = { at: realTime(vehicle, start), km, stopKm: km };
      km += run.route.km;
      const arrives = { at: realTime(vehicle, end), km, stopKm: km };
      const after = fuelOf(vehicle, arrives);
      const before = after - refilled(vehicle, leaves, arrives);
      const type = whatHappened(vehicle, fuelOf(vehicle, leaves), before, after);
      if (type) events.push(eventOf(vehicle, type, arrives.at, before, after));
      else if (number === 2 && chance(vehicle.vindex, day, 95) < 0.004)
        events.push(eventOf(vehicle, 'sensor_fault', arrives.at, after, after));
    }
  return events.sort((a, b) => a.at - b.at);
}

/** What a drive and the stop after it did to the tank. */
function whatHappened(vehicle: Vehicle, left: number, before: number, after: number): FuelEvent['type'] | undefined {
  if (after > before) return 'refill';
  const level = percent(vehicle, before);
  // Only a crossing counts: from 25 % to 15 % is low, from 25 % to 8 % is critical alone, and from
  // 19 % to 15 % is nothing.
  if (level > LOW) return undefined;
  const had = percent(vehicle, left);
  if (had > CRITICAL && level <= CRITICAL) return 'critical';
  return had > LOW ? 'low_level' : undefined;
}

const eventOf = (vehicle: Vehicle, type: FuelEvent['type'], at: number, before: number, after: number): FuelEvent => ({
  id: idOf(vehicle, type, at),
  vehicle,
  type,
  at,
  before,
  after,
});

/** The same event always gets the same number, and no two get one. */
const idOf = ({ vindex }: Vehicle, type: FuelEvent['type'], at: number) =>
  (vindex * 1e7 + Math.floor(at / 60_000 - 25e6)) * 10 + FUEL_EVENTS.indexOf(type);

/**
 * Undoes `idOf`, whose minutes and type fill the last eight digits: 1245000002 belongs to vehicle
 * 12. This holds while the minutes counted there stay between 0 and ten million, which is about
 * nineteen years.
 */
export const vehicleOfEvent = (id: number) => Math.floor(id / 1e8);
