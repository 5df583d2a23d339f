/*
 * Turns a vehicle's number and its kind into a full record, with the places it calls at taken from
 * the city's map. While the module loads, the map is reduced to indexes of crossings, among them
 * those nearest to the landmarks and to the corners of the city. makeVehicle then draws each
 * vehicle's calls from these, keying its draws by the vehicle's number and a second number that
 * tells the traits apart. sendOut works on a finished vehicle and changes its shift in place.
 */
import type { Spot } from '../types';
import { LARGE } from './accounts';
import { city, crossings, distanceKm } from './city';
import { localHour } from './clock';
import { DAY, dayOf, HOUR, legsOf, MINUTE } from './days';
import type { Habit, Vehicle } from './fleet_types';
import type { Kind } from './kinds';
import { between, chance, pick } from './random';

/**
 * Holds indexes into the crossings, not the crossings themselves. nearestTo reads this list while
 * the constants below are being filled, so it has to stand above them.
 */
const usable = crossings.flatMap((crossing, index) => (crossing.roads.length > 2 ? [index] : []));
const landmarks = city.places.filter((place) => place.kind === 'landmark').map((place) => nearestTo(place.at));
export const corners = [city.bounds.south, city.bounds.north]
  .flatMap((lat) => [city.bounds.west, city.bounds.east].map((lng): Spot => [lat, lng]))
  .map((corner) => nearestTo(corner));
const addresses = usable.filter((_, index) => index % 11 === 0);

/**
 * A name that the city doesn't know gives the crossing nearest to the centre.
 */
export const crossingAt = (place: string) =>
  nearestTo(city.places.find(({ name }) => name === place)?.at ?? city.centre);

/**
 * Of two crossings equally far away the first one stays, since only a smaller distance replaces
 * it.
 */
function nearestTo(at: Spot): number {
  let best = 0;
  let closest = Infinity;
  for (const index of usable) {
    const away = distanceKm(crossings[index]?.at ?? at, at);
    if (away < closest) [best, closest] = [index, away];
  }
  return best;
}

const LETTERS = 'ABCDEFGHKLMNPRSTVW';

/**
 * A draw of 0.5 gives 100 + 450, so the number reads 550.
 */
function plate(key: number) {
  const letters = pick([...LETTERS], key, 11) + pick([...LETTERS], key, 12);
  return `LT ${String(100 + Math.floor(chance(key, 10) * 900))} ${letters}`;
}

export function makeVehicle(account: number, vindex: number, kind: Kind, group: number, now: number): Vehicle {
  const [brand, model] = pick(kind.models, vindex, 21);
  const cameras = chance(vindex, 22) < 0.3 ? pick([2, 4, 4], vindex, 23) : 0;
  // Thousands of vehicles share few places, so that few ways have to be found.
  const places = account === LARGE ? landmarks : [...landmarks, ...addresses];
  // A place drawn twice counts once, so a vehicle may have fewer than 14 calls.
  const calls = new Set(Array.from({ length: 14 }, (_, i) => pick(places, vindex, 24, i)));
  const begins = localHour(pick(kind.shifts, vindex, 20) + between(-1, 1, vindex, 1), now);
  return {
    vindex,
    account,
    tag: plate(vindex) + (cameras ? pick([' CAM', '_CAM', ' cam'], vindex, 25) : ''),
    tag2: chance(vindex, 26) < 0.4 ? `${kind.type.charAt(0)}-${String(vindex % 1000).padStart(3, '0')}` : '',
    type: kind.type,
    brand,
    model,
    year: 2012 + Math.floor(chance(vindex, 27) * 13),
    country: 'CM',
    group,
    driver: 0,
    maxSpeed: pick([0, 80, 90, 110], vindex, 28),
    imei: `86${String(4000000000000 + vindex * 7919)}`,
    can: chance(vindex, 29) < 0.12 ? `CAN${vindex}` : '',
    cameras,
    immobiliser: chance(vindex, 30) < 0.6,
    carAlarm: chance(vindex, 31) < 0.25,
    habit: { begins, hours: between(8.9, 9.6, vindex, 2), days: kind.days, stops: kind.stops, hasty: kind.hasty },
    calls: [...calls],
    tank: kind.tank,
    // Two vans of one model are loaded and driven differently.
    thirst: Math.round(kind.thirst * between(0.85, 1.2, vindex, 33) * 10) / 10,
    odometer: Math.round(between(4000, 240000, vindex, 32)),
    odometerDay: Math.floor(now / DAY),
    holds: [],
    outputs: [0, 0, 0, 0],
    lock: { armed: 0, door: 0, hood: 0, siren: 0, locked: 1 },
    fuelManaged: 1,
    tankEmpty: 0.4,
    tankFull: 4.6,
  };
}

/** Moves a vehicle's shift so that it has just set out on one of its longest drives, on whatever day and hour. */
export function sendOut(vehicle: Vehicle, now: number) {
  const habit: Habit = { ...vehicle.habit, days: 7 };
  // Plans are remembered by vehicle: a copy tries the old hours out.
  const legs = legsOf({ ...vehicle, habit }, dayOf(vehicle, now));
  const longest = legs.reduce((best, leg) => (leg.run.seconds > best.run.seconds ? leg : best));
  // If the longest drive was due at 14:00 and it is 10:00, the shift moves back by 4 hours and 2
  // minutes, so that drive began at 9:58.
  vehicle.habit = { ...habit, begins: habit.begins + (now - 2 * MINUTE - longest.start) / HOUR };
  // silenceSome passes over steady vehicles, so this has to be set before it runs.
  vehicle.steady = true;
}
