import { midnight } from './clock';
import { dayOf, lastHeard, legsOf, ownTime, realTime, stateAt, type State } from './days';
import type { Vehicle } from './fleet_types';
import { fuelOf, fuelUsed, refilled } from './fuel';
import { theftsIn } from './fuel_thefts';
import { KEPT } from './history';
import { chance } from './random';

export const LOW = 20;
export const CRITICAL = 10;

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
  lost: number;
  km: number;
  events: FuelEvent[];
}

export const percent = (vehicle: Vehicle, litres: number) => (litres / vehicle.tank) * 100;

const nextMidnight = (day: number) => new Date(day).setHours(24, 0, 0, 0);

const known = new WeakMap<Vehicle, { odometer: number; thirst: number; days: Map<number, FuelDay> }>();

/** The days from one moment to another that the platform has readings of, oldest first. */
export function fuelDays(vehicle: Vehicle, from: number, to: number, now: number): FuelDay[] {
  const last = Math.min(to, lastHeard(vehicle, now));
  const days: FuelDay[] = [];
  for (let day = midnight(Math.max(from, now - KEPT)); day <= last; day = nextMidnight(day)) {
    const found = fuelDay(vehicle, day, lastHeard(vehicle, now));
    if (found) days.push(found);
  }
  return days;
}

function fuelDay(vehicle: Vehicle, day: number, heard: number): FuelDay | undefined {
  const until = nextMidnight(day);
  if (day >= heard) return undefined;
  if (until > heard) return readDay(vehicle, day, heard);
  const { odometer, thirst } = vehicle;
  let kept = known.get(vehicle);
  if (kept?.odometer !== odometer || kept.thirst !== thirst)
    known.set(vehicle, (kept = { odometer, thirst, days: new Map() }));
  let found = kept.days.get(day);
  if (!found) kept.days.set(day, (found = readDay(vehicle, day, until)));
  return found;
}

function readDay(vehicle: Vehicle, day: number, until: number): FuelDay {
  const [first, last] = [stateAt(vehicle, day), stateAt(vehicle, until)];
  const events = eventsBetween(vehicle, first, last);
  const [start, end] = [fuelOf(vehicle, first), fuelOf(vehicle, last)];
  const levels = [start, end, ...events.flatMap(({ before, after }) => [before, after])];
  const lost = events.reduce((all, { type, before, after }) => (isLoss(type) ? all + before - after : all), 0);
  return {
    day,
    start,
    end,
    min: Math.min(...levels),
    max: Math.max(...levels),
    refill: refilled(vehicle, first, last),
    burnt: fuelUsed(vehicle, last.km - first.km),
    lost,
    km: last.km - first.km,
    events,
  };
}

export const isLoss = (type: FuelEvent['type']) => type === 'loss' || type === 'theft';

function eventsBetween(vehicle: Vehicle, first: State, last: State): FuelEvent[] {
  const events: FuelEvent[] = [];
  const add = (type: FuelEvent['type'], at: number, before: number, after: number) =>
    events.push({ id: idOf(vehicle, type, at), vehicle, type, at, before, after });

  for (const { at, litres, stolen } of theftsIn(vehicle, first.at, last.at)) {
    const after = fuelOf(vehicle, stateAt(vehicle, at));
    add(stolen ? 'theft' : 'loss', at, after + litres, after);
  }
  const [from, to] = [ownTime(vehicle, first.at), ownTime(vehicle, last.at)];
  let km = first.stopKm;
  for (let day = dayOf(vehicle, from); day <= dayOf(vehicle, to); day++)
    for (const { start, end, run, number } of legsOf(vehicle, day)) {
      if (end <= from || end > to) continue;
      const leaves: State = { ...first, at: realTime(vehicle, start), km, stopKm: km };
      km += run.route.km;
      const arrives: State = { ...leaves, at: realTime(vehicle, end), km, stopKm: km };
      const litres = refilled(vehicle, leaves, arrives);
      const after = fuelOf(vehicle, arrives);
      const before = after - litres;
      const fell = (level: number) =>
        percent(vehicle, fuelOf(vehicle, leaves)) > level && percent(vehicle, before) <= level;
      if (litres) add('refill', arrives.at, before, after);
      else if (fell(CRITICAL)) add('critical', arrives.at, before, before);
      else if (fell(LOW)) add('low_level', arrives.at, before, before);
      if (number === 2 && chance(vehicle.vindex, day, 95) < 0.004) add('sensor_fault', arrives.at, after, after);
    }
  return events.sort((a, b) => a.at - b.at);
}

/** The same event always gets the same number, and no two get one. */
const idOf = ({ vindex }: Vehicle, type: FuelEvent['type'], at: number) =>
  (vindex * 1e7 + Math.floor(at / 60_000 - 25e6)) * 10 + FUEL_EVENTS.indexOf(type);

export const vehicleOfEvent = (id: number) => Math.floor(id / 1e8);
export const momentOfEvent = (id: number) => ((Math.floor(id / 10) % 1e7) + 25e6) * 60_000;
