/** The trackers of every account that somebody manages, as the devices and the hotline sections see them. */
import type { Context } from '../../context';
import { visible } from '../../socket';
import { OPERATOR, type Account } from '../../world/accounts';
import { lastHeard } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { formerVehiclesOf } from '../../world/former_vehicles';
import { perAccount } from '../../world/kept';
import { chance } from '../../world/random';
import type { Fleet } from '../../world/world';
import { usualModel } from './device_types';

/** One for each vehicle, always the same object: a change of it is seen by all who ask. */
export interface Tracker {
  fleet: Fleet;
  /** Its `vindex` is the tracker's id too, its `imei` the serial. */
  vehicle: Vehicle;
  /** Code of one of the `DEVICE_TYPES`. */
  type: string;
  model: string;
  /** SIM number, and the key of its network in `CARRIERS`. */
  sim: string;
  carrier: keyof typeof CARRIERS;
  /** The subscription. */
  package: string;
  clone: boolean;
  /** Not so for vehicles that left the account, which no other list has. */
  active: boolean;
}

export const CARRIERS = { LAG: 'Lagune Mobile', BAO: 'Baobab Telecom', FLV: 'Fleuve GSM' } as const;

const trackersOf = perAccount((fleet) => {
  const former = formerVehiclesOf(fleet).map(({ vehicle }) => makeTracker(fleet, vehicle, false));
  const all = [...fleet.vehicles.map((vehicle) => makeTracker(fleet, vehicle, true)), ...former];
  return new Map(all.map((tracker) => [tracker.vehicle.vindex, tracker]));
});

function makeTracker(fleet: Fleet, vehicle: Vehicle, active: boolean): Tracker {
  const { vindex, cameras, tank } = vehicle;
  const network = chance(vindex, 91);
  return {
    fleet,
    vehicle,
    active,
    ...usualModel(vehicle),
    sim: `+2376${String(50_000_000 + ((vindex * 104_729) % 9_999_999))}`,
    carrier: network < 0.55 ? 'LAG' : network < 0.9 ? 'BAO' : 'FLV',
    package: cameras ? 'VIDEO' : tank > 100 ? 'FUEL' : 'TRACK',
    clone: chance(vindex, 92) < 0.04,
  };
}

export const trackerOf = (fleet: Fleet, vehicle: Vehicle) => trackersOf(fleet).get(vehicle.vindex);

/** The operator manages all accounts, a partner itself and its clients, anybody else the own one. */
export function managedAccounts({ account, world }: Pick<Context, 'account' | 'world'>): Account[] {
  if (account.id === OPERATOR) return world.accounts;
  return account.partner ? [account, ...world.accounts.filter(({ partnerId }) => partnerId === account.id)] : [account];
}

export const nameOf = ({ company, user }: Account) => company || user;

/** What a customer filter offers; its first row leads back to all accounts, be there only one. */
export function customerOptions(context: Context) {
  const accounts = managedAccounts(context).map((account) => ({
    id: account.id,
    name: nameOf(account),
    cat: account.company ? 'cmp' : 'per',
  }));
  accounts.sort((a, b) => a.name.localeCompare(b.name));
  return [{ id: -1, name: 'All accounts', cat: 'per' }, ...accounts];
}

/** The trackers of one managed account, or of all of them when it is none (-1, 0, missing), ordered by account. */
export function managedTrackers(context: Context, customer?: number | string): Tracker[] {
  const wanted = Number(customer) || -1;
  const accounts = managedAccounts(context).filter(({ id }) => wanted <= 0 || id === wanted);
  const trackers = accounts.flatMap((account) => [...trackersOf(context.world.fleet(account)).values()]);
  if (!context.user?.vgroups) return trackers;
  const seen = new Set(visible(context, context.fleet));
  return trackers.filter(({ vehicle }) => seen.has(vehicle));
}

/** The one with that vehicle index, when this person manages it. */
export const managedTracker = (context: Context, vindex?: number | string) =>
  managedTrackers(context).find(({ vehicle }) => vehicle.vindex === Number(vindex));

export const isConnected = ({ vehicle, active }: Tracker, now: number) => active && lastHeard(vehicle, now) === now;
