/** Whose trackers somebody on the administration socket may see and command. */
import { managedAccounts } from '../answers/trackers/managed';
import type { Session } from '../sessions';
import { visible } from '../socket';
import { OPERATOR, OWNER, type Account } from '../world/accounts';
import { clientsOf, nameOf, vehiclesOf, type Client } from '../world/clients';
import { HOUR } from '../world/days';
import type { Vehicle } from '../world/fleet_types';
import { perWorld } from '../world/kept';
import type { Fleet, World } from '../world/world';

export interface Device {
  fleet: Fleet;
  vehicle: Vehicle;
}

/** Thousands of customers have no account that signs in here; their trackers are made when somebody looks at them. */
const billedOnlyOf = perWorld(() => new Map<number, Fleet>());

function fleetOfClient(world: World, client: Client): Fleet {
  const kept = billedOnlyOf(world);
  const known = kept.get(client.id);
  if (known) return known;
  const account: Account = {
    id: client.id,
    company: nameOf(client),
    user: '',
    password: '',
    phone: client.phone,
    phoneVerified: true,
    partner: false,
    partnerId: client.partner,
    expire: -1,
    locked: client.locked,
    vehicles: client.vehicles,
    subUsers: [],
  };
  const fleet = world.fleet(account);
  const tags = vehiclesOf(client.id, client.vehicles);
  fleet.vehicles.forEach((vehicle, index) => {
    const silentFrom = index < client.silent ? world.began - 30 * HOUR : undefined;
    Object.assign(vehicle, { tag: tags[index]?.tag, steady: true, silentFrom, standing: undefined });
  });
  kept.set(client.id, fleet);
  return fleet;
}

/** The fleet of an account, if this person looks after it. */
export function managedFleet(world: World, session: Session, account: number): Fleet | undefined {
  const own = session.account;
  // Whoever is kept to some vehicle groups sees those alone.
  if (session.user?.vgroups && account !== own.id) return undefined;
  const managed = managedAccounts({ account: own, world }).find(({ id }) => id === account);
  if (managed) return world.fleet(managed);
  const client = clientsOf(world).find(({ id }) => id === account);
  return client && [client.partner, OPERATOR].includes(own.id) ? fleetOfClient(world, client) : undefined;
}

export const devicesOf = (session: Session, fleet: Fleet): Vehicle[] =>
  fleet.account.id === session.account.id ? visible(session, fleet) : fleet.vehicles;

/** A tracker by its index, which names its account. */
export function findDevice(world: World, session: Session, vindex: number): Device | undefined {
  const fleet = managedFleet(world, session, vindex < 10_000 ? OWNER : Math.floor(vindex / 10_000));
  const vehicle = fleet?.byIndex.get(vindex);
  return fleet && vehicle && devicesOf(session, fleet).includes(vehicle) ? { fleet, vehicle } : undefined;
}
