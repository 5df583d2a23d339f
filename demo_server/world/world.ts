import { makeAccounts, OWNER, type Account } from './accounts';
import type { Driver, Group, Vehicle } from './fleet_types';
import { firstNames, lastNames } from './people_names';
import { pick } from './random';
import { castVehicles, makeVehicle } from './vehicle_seed';

/** An account's vehicles and who drives them. What else it owns is kept by the areas, with `perAccount`. */
export interface Fleet {
  world: World;
  account: Account;
  vehicles: Vehicle[];
  byIndex: Map<number, Vehicle>;
  groups: Group[];
  drivers: Map<number, Driver>;
}

export interface World {
  /** When the server started: the moment from which made-up dates are counted. */
  began: number;
  seed: number;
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
  const world: World = {
    began: now,
    seed,
    accounts,
    nextId: () => ++id,
    fleet(account) {
      let fleet = fleets.get(account.id);
      if (!fleet) fleets.set(account.id, (fleet = makeFleet(world, account)));
      return fleet;
    },
  };
  return world;
}

function makeFleet(world: World, account: Account): Fleet {
  const { began: now, seed } = world;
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
    world,
    account,
    vehicles,
    byIndex: new Map(vehicles.map((vehicle) => [vehicle.vindex, vehicle])),
    groups,
    drivers: new Map(drivers.map((driver) => [driver.id, driver])),
  };
}
