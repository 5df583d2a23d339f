/** Containers on their way between the port and the hinterland, as far as an account's trucks carry them in town. */
import { DAY, HOUR, MINUTE } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { perAccount } from '../../world/kept';
import { between, chance, pick } from '../../world/random';
import { routeBetween } from '../../world/routes';
import { crossingAt } from '../../world/vehicle_seed';
import type { Fleet } from '../../world/world';
import { staysOf } from '../../world/zone_stays';
import { zonesOf } from '../../world/zones';

export interface Shipment {
  id: number;
  number: string;
  bookingno: string;
  containerno: string;
  vindex: number;
  /**
   * 0 in a seeded shipment when the account has no zone of that name; such a shipment does not
   * arrive.
   */
  geoid: number;
  geoname: string;
  /** Kilometres. */
  distance: number;
  /** Days. */
  estimation: number;
  originator: string;
  /**
   * In milliseconds, like the clock that it is compared with.
   */
  sent: number;
  /** When its vehicle entered the destination. */
  arrived?: number;
}

/**
 * With one every 11 hours, 24 shipments reach back 264 hours, which is 11 days before the world
 * began.
 */
const COUNT = 24;
const EVERY = 11 * HOUR;
/** What took longer was given to another truck. */
const LONGEST = 4 * DAY;

const WAYS = [
  { from: 'Péage Est', to: 'Terminal à conteneurs', zone: 'Port', days: 1 },
  { from: 'Parc logistique', to: 'Dépôt Nord', zone: 'Dépôt Nord', days: 2 },
  { from: 'Usine de cacao', to: 'Terminal à conteneurs', zone: 'Port', days: 1 },
  { from: 'Péage Ouest', to: 'Dépôt Nord', zone: 'Dépôt Nord', days: 3 },
  { from: 'Scierie du Fleuve', to: 'Terminal à conteneurs', zone: 'Port', days: 2 },
];
const FORWARDERS = ['Transit du Wouri', 'Cacao Penda', 'Bois du Fleuve', 'Transports du Levant'];
const OWNERS = ['WRIU', 'LGNU', 'BKRU'];

/**
 * Builds the shipments at even intervals, hands one to a silent truck and then drops those that
 * took too long. An account without a reporting truck among its first twelve gets none.
 */
export const shipmentsOf = perAccount((fleet): Shipment[] => {
  const { began } = fleet.world;
  const trucks = fleet.vehicles.filter(({ type }) => type === 'Truck').slice(0, 12);
  const heard = trucks.filter(({ silentFrom }) => silentFrom === undefined);
  if (!heard.length) return [];
  const all = Array.from({ length: COUNT }, (_, index) => {
    // At most five hours, less than the 11 between two shipments, so a higher index was still sent
    // later and the last one still before the world began.
    const late = Math.floor(between(0, 300, fleet.account.id, index)) * MINUTE;
    return shipment(fleet, index, heard[index % heard.length]!, began - (COUNT - index) * EVERY + late);
  });
  // One waits on a truck that has fallen silent.
  const lost = trucks.find(({ silentFrom }) => silentFrom);
  // The latest one sent before the truck fell silent. Without such a truck the limit is 0 and
  // nothing is found.
  const waiting = all.findLast(({ sent }) => sent < (lost?.silentFrom ?? 0));
  if (lost && waiting) waiting.vindex = lost.vindex;
  // The truck must have been swapped before this step, since arrivalOf stores the arrival it
  // finds. One that is still on its way is measured up to the beginning: sent five days earlier it
  // is dropped, sent three days earlier it stays.
  return all.filter((one) => one === waiting || (arrivalOf(fleet, one, began) ?? began) - one.sent < LONGEST);
});

function shipment(fleet: Fleet, index: number, truck: Vehicle, sent: number): Shipment {
  // Leaves room for 1000 indexes per account, so ids of different accounts do not meet: account 7
  // gets 7001 to 7024. The key also seeds the random picks, which a different last number keeps
  // apart.
  const key = fleet.account.id * 1000 + index;
  const way = WAYS[index % WAYS.length]!;
  return {
    id: key + 1,
    number: `EXP-${new Date(sent).getFullYear()}-${String(410 + index).padStart(4, '0')}`,
    // What is carried in bulk has no container, what was agreed by telephone no booking.
    containerno: index % 9 === 4 ? '' : `${pick(OWNERS, key, 2)} ${digits(6, key, 3)}-${digits(1, key, 4)}`,
    bookingno: index % 7 === 3 ? '' : `BK${digits(8, key, 5)}`,
    vindex: truck.vindex,
    geoid: zonesOf(fleet).zones.find(({ name }) => name === way.zone)?.id ?? 0,
    geoname: way.zone,
    distance: Math.round(routeBetween(crossingAt(way.from), crossingAt(way.to)).km * 10) / 10,
    estimation: way.days,
    originator: pick(FORWARDERS, key, 6),
    sent,
  };
}

/**
 * The two numbers after the count seed the draw. A chance of 0.03125 with six digits gives 31250,
 * padded to 031250.
 */
const digits = (count: number, ...[a, b]: [number, number]) =>
  String(Math.floor(chance(a, b) * 10 ** count)).padStart(count, '0');

/** Found once and then kept, whatever becomes of the zone. */
export function arrivalOf(fleet: Fleet, one: Shipment, now: number): number | undefined {
  const vehicle = fleet.byIndex.get(one.vindex);
  const zone = zonesOf(fleet).zones.find(({ id }) => id === one.geoid);
  if (one.arrived === undefined && vehicle && zone) {
    const stays = staysOf(vehicle, [zone], { from: one.sent, to: now }, now);
    // A stay that had already begun when the shipment was sent does not count; the vehicle has to
    // enter afterwards.
    one.arrived = stays.find(({ from }) => from > one.sent)?.from;
  }
  // Still undefined while nothing was found, so the next call searches again up to its own later
  // time.
  return one.arrived;
}
