import { OWNER } from './accounts';
import { isCameraAlarm, SENSOR_CHECK } from './alarm_table';
import { isFitted, unitOf } from './camera_units';
import { dateText, midnight, readDate } from './clock';
import { DAY, MINUTE } from './days';
import { CAMERA_KINDS, happenings, type Happening } from './events';
import type { Vehicle } from './fleet_types';
import { perAccount } from './kept';
import { chance, pick } from './random';
import type { Fleet, World } from './world';

/** How long a unit takes to send a file that was asked for. */
export const UPLOAD_MS = 15_000;
const CROWDED_EVERY = 8 * MINUTE;

/** Files that were asked for, with the moment at which they are on the server. */
export const uploadsOf = perAccount(() => new Map<string, number>());

/** What one camera saw at one moment. */
export interface Shot {
  vehicle: Vehicle;
  channel: number;
  at: number;
}

/** A file's name, short of its extension, tells when, by which vehicle and by which camera it was taken. */
export const shotName = ({ vehicle, channel, at }: Shot) =>
  `${dateText(at).replace(/:/g, '-').replace(' ', '_')}_${vehicle.vindex}-${channel}`;

export function readShot(world: World, file: string): (Shot & { fleet: Fleet }) | undefined {
  const [, day, time = '', number, channel] = /^(\d{4}-\d\d-\d\d)_(\d\d-\d\d-\d\d)_(\d+)-(\d+)\.\w+$/.exec(file) ?? [];
  const vindex = Number(number);
  // An account's vehicles are numbered by the account; the demonstration's own fleet has the small numbers.
  const account = world.accounts.find(({ id }) => id === (vindex < 10_000 ? OWNER : Math.floor(vindex / 10_000)));
  const fleet = account && world.fleet(account);
  const vehicle = fleet?.byIndex.get(vindex);
  return fleet && vehicle && { fleet, vehicle, channel: Number(channel), at: readDate(day, time.replaceAll('-', ':')) };
}

/** The number, within its day, of the drive on which something happened. */
export const driveOf = ({ key }: Happening) => Math.floor(key / 10) % 100;

/** The capture of one camera channel for an alarm: on the server already, or still on the unit ("EVENT_…"). */
export function captureOf(fleet: Fleet, event: Happening, channel: number, now: number): string {
  const { vehicle, at, key, code } = event;
  if (!isCameraAlarm(code) || !isFitted(vehicle, channel)) return '';
  const sure = channel === 1 && unitOf(vehicle).watchful;
  const clip = sure ? driveOf(event) % 2 === 0 : channel === 1 && chance(key, 71) < 0.4;
  const name = `${shotName({ vehicle, channel, at })}.${clip ? 'mp4' : 'png'}`;
  const there = uploadsOf(fleet).get(`EVENT_${name}`) ?? Infinity;
  return sure || chance(key, channel, 72) < 0.55 || there <= now ? name : `EVENT_${name}`;
}

/** What a vehicle's cameras noticed, oldest first: its camera alarms, and what raises no alarm. */
export function cameraEvents(fleet: Fleet, vehicle: Vehicle, from: number, to: number): Happening[] {
  if (!vehicle.cameras) return [];
  const { watchful, keptFiles } = unitOf(vehicle);
  const found = happenings(fleet, vehicle, from, to).filter(({ code }) => isCameraAlarm(code));
  const add = (code: number, at: number, key: number) => {
    if (at >= from) found.push({ vehicle, code, at, key, zone: '' });
  };
  if (watchful)
    for (let at = midnight(from); at <= to; at = midnight(at + 1.5 * DAY))
      add(SENSOR_CHECK, at, Math.floor(at / DAY) * 1000 + 990);
  if (keptFiles)
    for (let step = Math.floor(from / CROWDED_EVERY); step * CROWDED_EVERY <= to; step++)
      add(pick(CAMERA_KINDS, step), step * CROWDED_EVERY, step * 10);
  return found.sort((a, b) => a.at - b.at);
}
