/** The servers that the platform runs on, and what they notice of trackers that can't work. */
import { DEVICE_TYPES } from '../answers/trackers/device_types';
import { managedAccounts, nameOf, trackerOf } from '../answers/trackers/managed';
import type { Session } from '../sessions';
import { LARGE } from '../world/accounts';
import { clientsOf } from '../world/clients';
import { DAY, lastHeard, MINUTE } from '../world/days';
import { formerVehiclesOf } from '../world/former_vehicles';
import { perWorld } from '../world/kept';
import { between, chance, pick } from '../world/random';
import type { World } from '../world/world';
import { devicesOf } from './devices';

interface Server {
  ip: string;
  name: string;
  /** Its part of all trackers; none for one that only stands by. */
  share: number;
  /** Memory in MB. */
  memory: number;
}

/**
 * The shares add up to 1. Servers with a share have to come before those without, because
 * countLines() finds the last busy one by looking at its successor.
 */
export const SERVERS: readonly Server[] = [
  { ip: '10.20.0.11', name: 'GPS-DLA-1', share: 0.37, memory: 8192 },
  { ip: '10.20.0.12', name: 'GPS-DLA-2', share: 0.28, memory: 8192 },
  { ip: '10.20.0.21', name: 'VIDEO-DLA-1', share: 0.2, memory: 16384 },
  { ip: '10.30.0.11', name: 'GPS-YDE-1', share: 0.15, memory: 4096 },
  { ip: '10.30.0.90', name: 'BACKUP-YDE', share: 0, memory: 4096 },
];

/** Counting a hundred accounts for every beat would be too much. */
const countsOf = perWorld(() => ({ until: 0, total: 0 }));

function connectedTotal(world: World, now: number): number {
  const counts = countsOf(world);
  // The total is kept for a minute, so links that come and go in between don't show in it.
  if (now < counts.until) return counts.total;
  // Customers without an account here are reckoned from their records, as vehicles less silent
  // ones, which avoids making their fleets. Accounts of the world are skipped there and counted
  // tracker by tracker, so nobody counts twice.
  const known = new Set(world.accounts.map(({ id }) => id));
  let total = 0;
  for (const { id, silent, vehicles } of clientsOf(world)) if (!known.has(id)) total += vehicles - silent;
  for (const account of world.accounts)
    for (const vehicle of world.fleet(account).vehicles) total += Number(lastHeard(vehicle, now) === now);
  Object.assign(counts, { until: now + MINUTE, total });
  return total;
}

export function countLines(world: World, now: number): string[] {
  const total = connectedTotal(world, now);
  let left = total;
  return SERVERS.map(({ ip, share }, index) => {
    // Moves each share by at most 1/120, about 0.8 %, with a new value every 5 s.
    const wobble = share && 1 + (chance(Math.floor(now / 5000), index, 711) - 0.5) / 60;
    const isLast = !SERVERS[index + 1]?.share;
    // The last busy server takes what remains, so rounding and wobble don't change the sum. With a
    // total of 1000 and no wobble the servers get 370, 280, 200 and the remaining 150.
    const count = !share ? 0 : isLast ? left : Math.round(total * share * wobble);
    left -= count;
    return `***CNT=${ip}:${count}`;
  });
}

/** Used memory grows until the server tidies up. */
export function loadLines(now: number): string[] {
  return SERVERS.filter(({ share }) => share).flatMap(({ ip, memory, share }, index) => {
    const beat = Math.floor(now / 5000);
    // For the first server the middle is 18 + 0.37 × 90 = 51.3; the sine adds or takes up to 12
    // and the random part up to 6.
    const busy = 18 + share * 90 + 12 * Math.sin(now / 90_000 + index) + between(-6, 6, beat, index, 712);
    const allocated = Math.round(memory * 0.75);
    // Climbs from 45 % towards 90 % of the allocated memory in 240 s, then drops back. With 8192
    // MB, 6144 are allocated and the use runs from 2765 to about 5530. The index shifts each
    // server by 97 s, so they don't drop together.
    const used = Math.round(allocated * (0.45 + 0.45 * (((now / 1000 + index * 97) % 240) / 240)));
    return [
      `+++CPU ${ip} load ${Math.round(Math.max(2, busy))}`,
      `+++RAM ${ip} used: ${used} MB`,
      `+++RAM ${ip} free: ${allocated - used} MB`,
      `+++RAM ${ip} allocated: ${allocated} MB`,
      `+++RAM ${ip} max: ${memory} MB`,
      `+++RAM ${ip} total free: ${memory - used} MB`,
    ];
  });
}

const PLUG_INS = { SmsGateway: 3, MailSender: 2, ReportMaker: 8, GeoCoder: 4, AirtimeAgent: 1, ChatRelay: 1 };

export function poolLines(world: World, now: number): string[] {
  const total = connectedTotal(world, now);
  // The parts go by position in DEVICE_TYPES, so reordering that list changes who gets which.
  // Types after the third get 0.
  const drivers = DEVICE_TYPES.map(({ listener }, index) => [listener.split(' ')[0], [0.68, 0.2, 0.12][index] ?? 0]);
  return [
    ...SERVERS.map(({ ip, name, share }) => `+++SVR ${ip} ${name} ${share ? '[Online]' : '[Offline]'}`),
    ...loadLines(now),
    ...countLines(world, now),
    ...Object.entries(PLUG_INS).map(([name, count]) => `***PLUG=${name}=${count}`),
    ...drivers.map(([name, share]) => `***DRV=${name}=${Math.round(total * Number(share))}`),
    `***STS=Background tasks=${4 + Math.round(chance(Math.floor(now / 60_000), 713) * 9)}`,
    `***STS=Waiting positions=${Math.round(chance(Math.floor(now / 10_000), 714) * 140)}`,
  ];
}

/** What left a fleet goes on reporting until somebody takes its SIM card out. */
export function failedLines(world: World, session: Session): string[] {
  // The fleet of LARGE is left out for everybody but that account itself.
  return managedAccounts({ account: session.account, world })
    .filter(({ id }) => id !== LARGE || session.account.id === LARGE)
    .flatMap((account) =>
      formerVehiclesOf(world.fleet(account)).map(({ vehicle }) =>
        failed(vehicle.imei, vehicle.cameras ? 'MDVR' : 'GPS', nameOf(account)),
      ),
    );
}

/**
 * The country is written only with an account; for an unregistered tracker both fields stay empty,
 * and the line ends in "||".
 */
const failed = (...[unit, type, account]: [string, string, string]) =>
  `***FAILED=${unit}|${type}|${account}|${account && 'Cameroun'}`;

/** Now and then a tracker calls that nobody has registered yet. */
export const strangerLine = (now: number) =>
  failed(`86${Math.round(between(9e12, 9.9e12, Math.floor(now / 1000), 715))}`, pick(['GPS', 'OBD'], now, 716), '');

/** Silent for days, though their battery is full: their SIM cards have run out. */
export function airtimeLines(world: World, session: Session, now: number): string[] {
  // Lists trackers silent for more than two days, without those marked as standing, and stops at
  // 60 over all accounts together. Within the person's own fleet, devicesOf() leaves only the
  // vehicles visible to them.
  return managedAccounts({ account: session.account, world })
    .flatMap((account) => {
      const fleet = world.fleet(account);
      return devicesOf(session, fleet)
        .filter((vehicle) => vehicle.silentFrom && !vehicle.standing && now - vehicle.silentFrom > 2 * DAY)
        .map((vehicle) => `***AIRTIMECHECK=${vehicle.imei}|${trackerOf(fleet, vehicle)?.type ?? ''}`);
    })
    .slice(0, 60);
}
