import { localHour } from './clock';
import { DAY, HOUR, stateAt } from './days';
import type { Vehicle } from './fleet_types';
import { sinceFilling } from './fuel_fillings';
import { between, chance } from './random';

/** Fuel that left a parked vehicle's tank by night. */
export interface Theft {
  at: number;
  litres: number;
  /** Somebody helped himself; else it ran out, or nobody knows. */
  stolen: boolean;
}

/** Nobody looks further back. */
const NIGHTS = 130;
const WORTH_IT = 70;

interface Nights {
  /** What the amounts were worked out for. */
  odometer: number;
  thirst: number;
  /** The nights before the odometer's day, latest first, and those from then on. */
  past: Theft[];
  pastTo: number;
  coming: Theft[];
  comingTo: number;
}

const known = new WeakMap<Vehicle, Nights>();

function nightsOf(vehicle: Vehicle): Nights {
  const { odometer, thirst, odometerDay: day } = vehicle;
  let nights = known.get(vehicle);
  if (nights?.odometer !== odometer || nights.thirst !== thirst)
    known.set(vehicle, (nights = { odometer, thirst, past: [], pastTo: day, coming: [], comingTo: day - 1 }));
  return nights;
}

/**
 * Litres taken by a moment, counted from the day of the known odometer: before it the figure is negative. So the tank of
 * the present need not know the past.
 */
export function takenBy(vehicle: Vehicle, at: number): number {
  if (vehicle.tank < WORTH_IT) return 0;
  const nights = nightsOf(vehicle);
  const day = Math.floor(at / DAY);
  while (nights.comingTo < day + 1) {
    const theft = inNight(vehicle, ++nights.comingTo, sum(nights.coming), true);
    if (theft) nights.coming.push(theft);
  }
  while (nights.pastTo > Math.max(day - 1, vehicle.odometerDay - NIGHTS)) {
    const theft = inNight(vehicle, --nights.pastTo, -sum(nights.past), false);
    if (theft) nights.past.push(theft);
  }
  let litres = 0;
  for (const theft of nights.coming) if (theft.at <= at) litres += theft.litres;
  for (const theft of nights.past) if (theft.at > at) litres -= theft.litres;
  return litres;
}

export function theftsIn(vehicle: Vehicle, from: number, to: number): Theft[] {
  takenBy(vehicle, from);
  takenBy(vehicle, to);
  const { past, coming } = known.get(vehicle) ?? { past: [], coming: [] };
  return [...past, ...coming].filter(({ at }) => at > from && at <= to).sort((a, b) => a.at - b.at);
}

const sum = (thefts: Theft[]) => thefts.reduce((all, { litres }) => all + litres, 0);

/** `taken` is what is known for the morning after when it is worked out backwards, for the evening before otherwise. */
function inNight(vehicle: Vehicle, night: number, taken: number, forwards: boolean): Theft | undefined {
  const { vindex, tank, thirst, silentFrom = Infinity } = vehicle;
  if (chance(vindex, night, 91) > 0.014) return undefined;
  const at = Math.round(night * DAY + localHour(between(0.5, 4, vindex, night, 92), night * DAY) * HOUR);
  const stolen = chance(vindex, night, 93) < 0.6;
  const litres = Math.round(
    tank * (stolen ? between(0.15, 0.3, vindex, night, 94) : between(0.1, 0.14, vindex, night, 94)),
  );
  const { engine, km } = stateAt(vehicle, at);
  const { since, until } = sinceFilling(tank, (km * thirst) / 100 + taken);
  // There must have been so much in the tank, or the driver would have filled it up in that moment.
  const there = forwards ? until > litres : since > litres;
  return !engine && there && at < silentFrom ? { at, litres, stolen } : undefined;
}
