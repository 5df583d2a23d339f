import type { Spot } from '../types';
import { city, crossings, distanceKm } from './city';
import { DAY, HOUR, MINUTE, stateAt } from './days';
import type { Habit, Vehicle } from './fleet_types';
import { between, chance, pick } from './random';

interface Kind {
  type: string;
  models: readonly (readonly [brand: string, model: string])[];
  tank: number;
  thirst: number;
  group: number;
  habit: (key: number) => Habit;
}

/** Groups by their place in the account's list; trades work at different hours, so that some drive at any time. */
const KINDS: Kind[] = [
  {
    type: 'Taxi',
    models: [
      ['Tarona', 'City'],
      ['Tarona', 'Vela'],
      ['Kimoto', 'S4'],
    ],
    tank: 45,
    thirst: 8,
    group: 0,
    habit: (key) => ({ begins: between(0, 24, key, 1), hours: between(17, 22, key, 2), stops: [5, 7], hasty: 0.16 }),
  },
  {
    type: 'Van',
    models: [
      ['Berlan', 'Cargo 3'],
      ['Kimoto', 'Box'],
    ],
    tank: 70,
    thirst: 11,
    group: 1,
    habit: (key) => ({ begins: between(4, 9, key, 1), hours: between(12, 16, key, 2), stops: [5, 9], hasty: 0.1 }),
  },
  {
    type: 'Truck',
    models: [
      ['Hagen', 'T480'],
      ['Hagen', 'T360'],
      ['Volkar', 'FX'],
    ],
    tank: 380,
    thirst: 31,
    group: 2,
    habit: (key) => ({ begins: between(0, 24, key, 1), hours: between(15, 21, key, 2), stops: [5, 14], hasty: 0.06 }),
  },
  {
    type: 'Car',
    models: [
      ['Tarona', 'Crest'],
      ['Berlan', '408'],
    ],
    tank: 60,
    thirst: 9,
    group: 3,
    habit: (key) => ({ begins: between(5, 9, key, 1), hours: between(9, 12, key, 2), stops: [30, 130], hasty: 0.14 }),
  },
];

/** Long drives with short stops, so that whoever looks finds these on the road. */
const TOURING: Habit = { begins: 0, hours: 23, stops: [5, 6], hasty: 0.12 };
const SHUTTLE: Habit = { begins: 0, hours: 23.2, stops: [0.1, 0.6], hasty: 0.05 };
const PARKED: Habit = { begins: 0, hours: 0, stops: [1, 2], hasty: 0 };

const usable = crossings.flatMap((crossing, index) => (crossing.roads.length > 2 ? [index] : []));
const landmarks = city.places.filter((place) => place.kind === 'landmark').map((place) => nearestTo(place.at));
const corners = [city.bounds.south, city.bounds.north]
  .flatMap((lat) => [city.bounds.west, city.bounds.east].map((lng): Spot => [lat, lng]))
  .map((corner) => nearestTo(corner));
const addresses = usable.filter((_, index) => index % 11 === 0);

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

function plate(key: number) {
  const letters = pick([...LETTERS], key, 11) + pick([...LETTERS], key, 12);
  return `LT ${String(100 + Math.floor(chance(key, 10) * 900))} ${letters}`;
}

export function makeVehicle(account: number, vindex: number, now: number, large: boolean): Vehicle {
  const kind = pick([...KINDS, ...KINDS.slice(0, 2)], vindex, 20);
  const [brand, model] = pick(kind.models, vindex, 21);
  const cameras = chance(vindex, 22) < 0.3 ? pick([2, 4, 4], vindex, 23) : 0;
  const places = large ? landmarks : [...landmarks, ...addresses];
  const calls = new Set(Array.from({ length: 8 }, (_, i) => pick(places, vindex, 24, i)));
  const habit = kind.habit(vindex);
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
    group: kind.group,
    driver: 0,
    maxSpeed: pick([0, 80, 90, 110], vindex, 28),
    imei: `86${String(4000000000000 + vindex * 7919)}`,
    can: chance(vindex, 29) < 0.12 ? `CAN${vindex}` : '',
    cameras,
    immobiliser: chance(vindex, 30) < 0.6,
    carAlarm: chance(vindex, 31) < 0.25,
    // A large fleet makes longer stops: it is there for its numbers, not for its journeys.
    habit: large ? { ...habit, stops: [habit.stops[0] + 4, habit.stops[1] + 12] } : habit,
    calls: [...calls],
    tank: kind.tank,
    thirst: kind.thirst,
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

/** The first vehicles of the demonstration fleet show every state at any time of the day. */
export function castVehicles(fleet: Vehicle[], now: number) {
  const cast = (index: number, change: (vehicle: Vehicle) => void) => {
    const vehicle = fleet[index];
    if (vehicle) change(vehicle);
  };
  const last = (vehicle: Vehicle, moving: boolean) => {
    let moment = now - 3 * HOUR;
    while (stateAt(vehicle, moment).speed > 20 !== moving && moment > now - 2 * DAY) moment -= MINUTE;
    return moment;
  };
  const camera = { cameras: 4, immobiliser: true, carAlarm: true, steady: true };
  cast(0, (vehicle) =>
    Object.assign(vehicle, camera, {
      tag: 'LT 101 AA CAM',
      habit: TOURING,
      calls: [...corners, ...landmarks.slice(0, 4)],
      type: 'Taxi',
      group: 0,
    }),
  );
  cast(1, (vehicle) => {
    vehicle.habit = SHUTTLE;
    vehicle.silentFrom = last(vehicle, true);
  });
  cast(2, (vehicle) => {
    vehicle.habit = PARKED;
    vehicle.silentFrom = now - 3 * DAY;
  });
  // Two with half a day between them: while one changes drivers, the other is on the road.
  for (const index of [3, 8])
    cast(index, (vehicle) => {
      vehicle.steady = true;
      vehicle.habit = { ...SHUTTLE, begins: index * 3 };
      vehicle.standing = { code: 307, from: now - index * 4 * MINUTE };
    });
  cast(4, (vehicle) => {
    vehicle.steady = true;
    vehicle.habit = PARKED;
    vehicle.standing = { code: 200, from: now - 2 * HOUR };
  });
  cast(5, (vehicle) => Object.assign(vehicle, camera, { tag: 'LT 106 BV_CAM', habit: PARKED }));
  // A tracker that was fitted yesterday and has never had a fix.
  cast(6, (vehicle) => {
    vehicle.habit = PARKED;
    vehicle.silentFrom = 0;
  });
  cast(7, (vehicle) => Object.assign(vehicle, { habit: TOURING, immobiliser: true }));
}
