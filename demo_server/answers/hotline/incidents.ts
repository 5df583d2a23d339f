/** The incidents that the platform has noticed on an account's fleet, newest first. */
import { dayText } from '../../world/clock';
import { DAY, HOUR, MINUTE } from '../../world/days';
import { papersOf } from '../../world/driver_papers';
import type { Vehicle } from '../../world/fleet_types';
import { perAccount } from '../../world/kept';
import { firstNames, lastNames } from '../../world/people_names';
import { between, chance, pick } from '../../world/random';
import { trailersOf } from '../../world/trailers';
import type { Fleet } from '../../world/world';
import { nameOf, trackerOf } from '../trackers/managed';

/**
 * The kinds of thing an incident can be about, as sent in its type.
 */
const [VEHICLE, DRIVER, TRAILER, ACCOUNT] = [1, 2, 3, 4];

/** What an incident is called, by the key that the platform has for it. */
export const INCIDENTS = {
  OFFLINE: ['Tracker silent for more than 24 hours', 'Boîtier muet depuis plus de 24 heures'],
  BATTERY: ['Vehicle battery low', 'Batterie du véhicule faible'],
  POWER: ['Tracker unplugged', 'Boîtier débranché'],
  GPS: ['No satellite fix for a whole shift', 'Aucun signal GPS pendant un service entier'],
  ODOMETER: ['Odometer corrected', 'Compteur kilométrique corrigé'],
  SIM: ['SIM card replaced', 'Carte SIM remplacée'],
  LICENCE: ['Driving licence expired', 'Permis de conduire expiré'],
  TRAILER: ['Trailer without its tracker', 'Remorque sans son boîtier'],
  ACCOUNT: ['Number for alerts changed', 'Numéro d’alerte modifié'],
} as const satisfies Record<string, readonly [english: string, french: string]>;

type Code = keyof typeof INCIDENTS;

export interface Incident {
  /**
   * Given only after sorting, as it contains the incident's place in the list.
   */
  id: number;
  code: Code;
  type: number;
  /** The vehicle that it is about, if it is one. */
  vehicle?: Vehicle;
  name: string;
  at: number;
  /** None while it is open. */
  solvedAt?: number;
  /**
   * Both are finished texts with their unit, such as "12.6 V", and empty where nothing was
   * changed.
   */
  before: string;
  after: string;
  worker: string;
  reason: string;
  note: string;
}

const PAST = 180 * DAY;
/** Of those that come by themselves, for a vehicle in half a year. */
const USUAL = 0.8;

/**
 * A code without an entry here gets an empty reason and note.
 */
const CAUSES: Partial<Record<Code, readonly (readonly [reason: string, note: string])[]>> = {
  POWER: [
    ['Garage visit', 'The workshop disconnects the battery for repairs.'],
    ['Fuse blown', 'Fuse F12, 5 A, replaced on site.'],
  ],
  GPS: [
    ['Antenna covered', 'The antenna had been moved below the dashboard.'],
    ['Underground car park', ''],
  ],
  ODOMETER: [['Read from the dashboard', 'Told by the driver, with a picture.']],
  SIM: [
    ['Card out of order', ''],
    ['Change of network', 'Better coverage at the depot.'],
  ],
};

/**
 * Gathers all sources, drops what would lie after the world's beginning, sorts and then numbers.
 * Account 12 gets ids from 1,200,001 on, and would run into those of account 13 only beyond
 * 100,000 incidents. A change to any source can shift the ids of older incidents.
 */
export const incidentsOf = perAccount((fleet): Incident[] => {
  const found = [...standing(fleet), ...usual(fleet), ...ofPeople(fleet)].filter(({ at }) => at <= fleet.world.began);
  found.sort((a, b) => b.at - a.at);
  return found.map((incident, index) => ({ ...incident, id: fleet.account.id * 100_000 + index + 1 }));
});

type Found = Omit<Incident, 'id'>;

/**
 * Spread first into each incident, so that the texts it doesn't set are empty and not undefined.
 */
const PLAIN = { before: '', after: '', worker: '', reason: '', note: '' };

/** What is still the matter with a vehicle. */
const standing = ({ vehicles }: Fleet): Found[] =>
  vehicles.flatMap((vehicle) => {
    // A silence becomes an incident only a day after it starts; one younger than that gets a later
    // time and is dropped by incidentsOf. A silentFrom of 0 yields nothing here.
    const { silentFrom, standing: alarm, tag: name } = vehicle;
    const base = { ...PLAIN, type: VEHICLE, vehicle, name };
    return [
      ...(silentFrom ? [{ ...base, code: 'OFFLINE' as const, at: silentFrom + DAY }] : []),
      ...(alarm?.code === 200
        ? [{ ...base, code: 'BATTERY' as const, at: alarm.from, before: '12.6 V', after: '10.9 V' }]
        : []),
    ];
  });

/** What happens to any fleet, and is mostly solved within days. */
function usual(fleet: Fleet): Found[] {
  const { began } = fleet.world;
  return fleet.vehicles.flatMap((vehicle) => {
    const { vindex, tag: name, silentFrom } = vehicle;
    // Each vehicle has at most one such incident, and one whose silentFrom is 0 has none.
    if (silentFrom === 0 || chance(vindex, 121) > USUAL) return [];
    // POWER stands twice in the list to double its weight.
    const code = pick(['POWER', 'POWER', 'GPS', 'ODOMETER', 'SIM'] as const, vindex, 122);
    // Counted back from the start of a silence, if there is one, so that the tracker was still
    // heard when the incident happened.
    const at = (silentFrom ?? began) - Math.round(between(HOUR, PAST, vindex, 123));
    const solvedAt = at + Math.round(between(20 * MINUTE, 6 * DAY, vindex, 124));
    // A solution that would lie after the world's beginning leaves the incident open, as does the
    // draw for some of the others.
    const isSolved = solvedAt < began && chance(vindex, 125) < 0.9;
    const [reason, note] = pick(CAUSES[code] ?? [['', '']], vindex, 126);
    const solution = isSolved ? { solvedAt, worker: workerOf(vindex), reason, note } : {};
    // The order of the spreads matters: the solution and the change must come after PLAIN, or its
    // empty texts would overwrite theirs.
    return { ...PLAIN, ...solution, ...change(fleet, vehicle, code, at), code, type: VEHICLE, vehicle, name, at };
  });
}

function change(fleet: Fleet, vehicle: Vehicle, code: Code, at: number) {
  if (code === 'SIM') {
    // The made-up former number keeps its length, because the sum stays between 50,000,000 and
    // 59,999,998. A vindex of 1 gives +237650007919.
    const sim = trackerOf(fleet, vehicle)?.sim ?? '';
    return { before: `+2376${String(50_000_000 + ((vehicle.vindex * 7919) % 9_999_999))}`, after: sim };
  }
  if (code !== 'ODOMETER') return {};
  // What it really showed then would take its whole past since to compute.
  const km = Math.max(1000, Math.round(vehicle.odometer - ((fleet.world.began - at) / DAY) * 90));
  // The reading is estimated by going back 90 km a day: 50,000 km now means 49,100 km ten days
  // ago. The value before the correction is 40 to 900 km lower, and the floor of 1000 keeps it
  // above zero.
  return { before: `${km - Math.round(between(40, 900, vehicle.vindex, 127))} km`, after: `${km} km` };
}

function ofPeople(fleet: Fleet): Found[] {
  const { account, drivers, world } = fleet;
  const today = dayText(world.began);
  const licences = [...drivers.values()].flatMap((driver): Found[] => {
    const { expires, licence } = papersOf(fleet, driver);
    // Compares dates as text, which works because the year comes first. A licence that expires
    // today is still valid.
    if (expires >= today) return [];
    const at = new Date(`${expires}T08:00:00`).getTime();
    return [{ ...PLAIN, code: 'LICENCE', type: DRIVER, name: driver.name, at, before: licence, reason: expires }];
  });
  const trailers = trailersOf(fleet)
    .filter(({ tractor }) => chance(tractor.vindex, 128) < 0.15)
    .map(({ name, tractor }): Found => {
      const at = world.began - Math.round(between(DAY, PAST, tractor.vindex, 129));
      return { ...PLAIN, code: 'TRAILER', type: TRAILER, name, at, note: `Last seen behind ${tractor.tag}` };
    });
  // The change of number is always prepared, but it joins the list only for an account with
  // vehicles, and then only if the draw at the end allows it.
  const changed = world.began - Math.round(between(DAY, PAST, account.id, 130));
  const number: Found = {
    code: 'ACCOUNT',
    type: ACCOUNT,
    name: nameOf(account),
    at: changed,
    solvedAt: changed + 4 * MINUTE,
    before: '+237690000000',
    after: `+237${account.phone}`,
    worker: workerOf(account.id),
    reason: '',
    note: '',
  };
  return [...licences, ...trailers, ...(account.vehicles && chance(account.id, 131) < 0.5 ? [number] : [])];
}

/**
 * Only the remainder by 4 reaches the draws, so keys 3 and 7 ask for the same name and a handful
 * of workers solves everything.
 */
const workerOf = (key: number) => `${pick(firstNames, key % 4, 132)} ${pick(lastNames, key % 4, 133)}`;
