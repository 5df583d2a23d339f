/*
 * Sets up the accounts at once, but each account's fleet only when it is first asked for. The
 * fleet is then kept by the account's id, so later callers share the same vehicles and see each
 * other's changes. Within makeFleet the order counts: vehicles are made, some are given a part or
 * sent out, some fall silent, and only then are drivers assigned, whose shift follows from the
 * vehicle's final hours.
 */
import { LARGE, makeAccounts, OWNER, type Account } from './accounts';
import { CAST_GROUPS, castLargeFleet, castVehicles } from './cast';
import { groupPlace, TRADES, type Trade } from './companies';
import { DAY, HOUR } from './days';
import type { Driver, Group, Vehicle } from './fleet_types';
import { KINDS } from './kinds';
import { firstNames, lastNames } from './people_names';
import { pick } from './random';
import { silenceSome } from './silence';
import { makeVehicle, sendOut } from './vehicle_seed';

/** An account's vehicles and who drives them. What else it owns is kept by the areas, with `perAccount`. */
export interface Fleet {
  world: World;
  account: Account;
  vehicles: Vehicle[];
  /**
   * Holds the same objects as the list of vehicles, by their vindex.
   */
  byIndex: Map<number, Vehicle>;
  /**
   * Groups without a vehicle are left out.
   */
  groups: Group[];
  drivers: Map<number, Driver>;
  driverGroups: Group[];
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

const MOST_DRIVERS = 200;
/** Of the account that is there for measuring. */
const MOST_OF_ALL = 2000;

const [DAY_SHIFT, NIGHT_SHIFT] = [1, 2];

export function makeWorld(now: number, seed: number): World {
  const accounts = makeAccounts(now);
  const fleets = new Map<number, Fleet>();
  // The first number handed out is 900,001.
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
  // Time here is the start of the server, even for a fleet that is first asked for days later.
  const { began: now, seed } = world;
  // Account 7 numbers its vehicles from 70,001, which leaves room for 10,000 before those of
  // account 8 begin.
  const first = account.id === OWNER ? 101 : account.id * 10_000 + 1;
  const trade: Trade = TRADES[account.trade ?? 'mixed'];
  const names = [...trade.map(([name]) => name), ...(account.id === OWNER ? CAST_GROUPS : [])];
  // Account 7 has groups 71, 72 and so on; an eleventh name would get the first id of account 8.
  const groups = names.map((name, place) => ({ id: account.id * 10 + place + 1, name }));
  const vehicles = Array.from({ length: account.vehicles }, (_, index) => {
    const place = groupPlace(trade, index);
    return makeVehicle(account.id, first + index, trade[place]?.[1] ?? KINDS.car, groups[place]?.id ?? 0, now);
  });
  if (account.id === OWNER) castVehicles(vehicles, groups, now);
  // A small fleet would often be found asleep altogether.
  else if (vehicles[0]) sendOut(vehicles[0], now);
  if (account.id === LARGE) castLargeFleet(vehicles);
  // Has to follow sendOut, which marks its vehicle as steady and so spares it.
  silenceSome(account.id, vehicles, now);

  // The vehicles at index 4, 9, 14 and so on are left out here and get no driver below.
  const driven = vehicles.filter((_, index) => index % 5 !== 4);
  const most = account.id === LARGE ? MOST_OF_ALL : MOST_DRIVERS;
  const drivers = driven.slice(0, most).map(({ habit }, index): Driver => {
    const key = account.id * 1000 + index;
    // The shift's beginning counts from midnight UTC, while getHours answers in the server's own
    // time zone.
    const hour = new Date(habit.begins * HOUR + Math.floor(now / DAY) * DAY).getHours();
    return {
      id: key + 1,
      name: [
        pick(firstNames, seed, key, 1),
        ...(index < MOST_DRIVERS ? [] : [pick(firstNames, seed, key, 3)]),
        pick(lastNames, seed, key, 2),
      ].join(' '),
      phone: `+2376${String(70000000 + ((key * 7919) % 9999999)).slice(0, 8)}`,
      group: habit.hours && (hour >= 18 || hour < 4) ? NIGHT_SHIFT : DAY_SHIFT,
    };
  });
  // With more vehicles than drivers the list starts over: at a limit of 200, the vehicle at index
  // 200 shares the driver of the one at index 0.
  driven.forEach((vehicle, index) => (vehicle.driver = drivers[index % most]?.id ?? 0));
  return {
    world,
    account,
    vehicles,
    byIndex: new Map(vehicles.map((vehicle) => [vehicle.vindex, vehicle])),
    groups: groups.filter(({ id }) => vehicles.some(({ group }) => group === id)),
    drivers: new Map(drivers.map((driver) => [driver.id, driver])),
    driverGroups: [
      { id: DAY_SHIFT, name: 'Day shift' },
      { id: NIGHT_SHIFT, name: 'Night shift' },
    ],
  };
}
