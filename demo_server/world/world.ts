import { makeAccounts, OWNER, type Account } from './accounts';
import { city } from './city';
import type { Driver, Group, Vehicle, Waypoint, Zone } from './fleet_types';
import { firstNames, lastNames } from './people_names';
import { pick } from './random';
import { castVehicles, makeVehicle } from './vehicle_seed';

/** Cells of an account's display settings, in the order in which the platform sends them. */
export type DisplayCells = (string | number)[];

/** What one account owns. Made when it is first asked for, then changed in memory. */
export interface Fleet {
  account: Account;
  vehicles: Vehicle[];
  byIndex: Map<number, Vehicle>;
  groups: Group[];
  drivers: Map<number, Driver>;
  zoneGroups: Group[];
  zones: Zone[];
  waypointGroups: Group[];
  waypoints: Waypoint[];
  display: DisplayCells;
}

export interface World {
  accounts: Account[];
  fleet(account: Account): Fleet;
  /** Numbers for what is added while the server runs. */
  nextId(): number;
}

const GROUP_NAMES = ['City taxis', 'Deliveries', 'Trucks', 'Management', 'Workshop'];

export function makeWorld(now: number, seed: number): World {
  const accounts = makeAccounts(now);
  const fleets = new Map<number, Fleet>();
  let id = 900_000;
  return {
    accounts,
    nextId: () => ++id,
    fleet(account) {
      let fleet = fleets.get(account.id);
      if (!fleet) fleets.set(account.id, (fleet = makeFleet(account, now, seed)));
      return fleet;
    },
  };
}

function makeFleet(account: Account, now: number, seed: number): Fleet {
  const first = account.id === OWNER ? 101 : account.id * 10_000 + 1;
  const large = account.vehicles > 500;
  const vehicles = Array.from({ length: account.vehicles }, (_, index) =>
    makeVehicle(account.id, first + index, now, large),
  );
  const groups = (account.vehicles > 10 ? GROUP_NAMES : account.vehicles ? ['Fleet'] : []).map((name, index) => ({
    id: account.id * 10 + index + 1,
    name,
  }));
  const drivers = Array.from({ length: Math.min(Math.ceil(account.vehicles * 0.8), 200) }, (_, index): Driver => {
    const key = account.id * 1000 + index;
    return {
      id: key + 1,
      name: `${pick(firstNames, seed, key, 1)} ${pick(lastNames, seed, key, 2)}`,
      phone: `+2376${String(70000000 + ((key * 7919) % 9999999)).slice(0, 8)}`,
      group: index % 2,
    };
  });
  if (account.id === OWNER) castVehicles(vehicles, now);
  vehicles.forEach((vehicle, index) => {
    vehicle.group = (groups[vehicle.group] ?? groups[0])?.id ?? 0;
    vehicle.driver = index % 5 === 4 ? 0 : (drivers[index % Math.max(1, drivers.length)]?.id ?? 0);
  });
  return {
    account,
    vehicles,
    byIndex: new Map(vehicles.map((vehicle) => [vehicle.vindex, vehicle])),
    groups,
    drivers: new Map(drivers.map((driver) => [driver.id, driver])),
    ...(account.vehicles ? makePlaces(account.id) : { zoneGroups: [], zones: [], waypointGroups: [], waypoints: [] }),
    display: [account.id, '5', 0, 12, 0, '1', 0, 'en', 0, '5', 0, 0, ''],
  };
}

function makePlaces(account: number): Pick<Fleet, 'zoneGroups' | 'zones' | 'waypointGroups' | 'waypoints'> {
  const key = account * 100;
  const plain = {
    show: 1,
    max_speed: 0,
    type: 1,
    max_inzone: 0,
    max_tinzone: 0,
    idling_inzone: 0,
    speeding_tolerance: 0,
  };
  const place = { fuel_impact: 0, country: 'CM', region: 'Littoral', department: 'Wando', district: city.name };
  const landmarks = city.places.filter((one) => one.kind === 'landmark');
  const box = (name: string, reach: number) => {
    const [lat, lng] = landmarks.find((one) => one.name === name)?.at ?? city.centre;
    const corners = [
      [1, -1],
      [1.2, 0.2],
      [0.9, 1.1],
      [-1, 1],
      [-1.1, -0.8],
    ] as const;
    return corners.map(([y, x]) => `${(lat + y * reach).toFixed(6)}:${(lng + x * reach).toFixed(6)}`).join('*');
  };
  const round = (name: string, metres: number) => {
    const [lat, lng] = landmarks.find((one) => one.name === name)?.at ?? city.centre;
    return `${lat},${lng},${metres}`;
  };
  return {
    zoneGroups: [
      { id: key + 1, name: 'Sites' },
      { id: key + 2, name: 'Restricted' },
    ],
    zones: [
      {
        ...plain,
        ...place,
        id: key + 11,
        group: key + 1,
        name: 'Port',
        color: '#3b82f6',
        vertex: box('Terminal à conteneurs', 0.006),
        max_speed: 30,
      },
      {
        ...plain,
        ...place,
        id: key + 12,
        group: key + 1,
        name: 'Dépôt Nord',
        color: '#22c55e',
        vertex: round('Dépôt Nord', 450),
        type: 2,
        max_tinzone: 240,
      },
      {
        ...plain,
        ...place,
        id: key + 13,
        group: key + 2,
        name: 'Marché central',
        color: '#ef4444',
        vertex: round('Marché central', 380),
        max_speed: 30,
        type: 4,
      },
      {
        ...plain,
        ...place,
        id: key + 14,
        group: key + 2,
        name: 'Old quarter',
        color: '#f59e0b',
        vertex: box('Mairie', 0.005),
        show: 0,
      },
    ],
    waypointGroups: [
      { id: key + 3, name: 'Customers' },
      { id: key + 4, name: 'Fuel stations' },
    ],
    waypoints: landmarks.slice(0, 14).map((one, index) => ({
      id: key + 20 + index,
      group: one.name.startsWith('Station') ? key + 4 : key + 3,
      name: one.name,
      lat: one.at[0],
      lng: one.at[1],
      url: 'mpoints/def_point.png',
      private: index % 5 === 0 ? 1 : 0,
      showmap: 1,
      width: 32,
      height: 32,
      country: 'CM',
    })),
  };
}
