import { unitOf } from './camera_units';
import { cameraEvents, captureOf, driveOf, readShot, shotName, type Shot } from './captures';
import { dayText, midnight } from './clock';
import { DAY, HOUR } from './days';
import type { Happening } from './events';
import type { Vehicle } from './fleet_types';
import { perAccount } from './kept';
import type { Fleet, World } from './world';

export const EVENT_CLIP_MS = 8000;
const KEPT = 28 * DAY;
/** Going through weeks of a thousand units would hold up the account's totals for seconds. */
const KEPT_OF_THOUSANDS = DAY;

/** A picture or clip that a unit has sent to the storage server. */
export interface StoredFile extends Shot {
  name: string;
  /** How long the clip lasts; 0 for a picture. */
  lasts: number;
  arrives: number;
  event?: Happening;
  /** The main server has no copy of it. */
  storageOnly?: boolean;
}

export const pathOf = ({ vehicle, at, name }: StoredFile) =>
  [vehicle.account, vehicle.imei, dayText(at).slice(0, 7), name].join('/');

const stem = (name: string) => name.replace(/\.\w+$/, '');

const askedFile = (shot: Shot, lasts: number, arrives: number): StoredFile => ({
  ...shot,
  name: `${shotName(shot)}.${lasts ? 'mp4' : 'png'}`,
  lasts,
  arrives,
});

/** Snapshots, short clips and recordings that somebody asked for, by name. */
const askedOf = perAccount(({ vehicles, world }) => {
  const at = midnight(world.began) - 12 * HOUR;
  const units = vehicles.filter((vehicle) => unitOf(vehicle).watchful);
  const files = units.map((vehicle) => askedFile({ vehicle, channel: 2, at }, 0, at));
  return new Map(files.map((file) => [file.name, file]));
});

const deletedOf = perAccount(() => new Set<string>());

/** Gives the name that the file is going to have. */
export function expectFile(fleet: Fleet, shot: Shot, lasts: number, arrives: number): string {
  const file = askedFile(shot, lasts, arrives);
  askedOf(fleet).set(file.name, file);
  deletedOf(fleet).delete(file.name);
  return file.name;
}

export const deleteFile = (fleet: Fleet, { name }: StoredFile) => void deletedOf(fleet).add(name);

const isThere = (fleet: Fleet, now: number) => (file: StoredFile) =>
  file.arrives <= now && !deletedOf(fleet).has(file.name);

function sentFor(fleet: Fleet, event: Happening, now: number): StoredFile[] {
  const { vehicle, at } = event;
  return [1, 2].flatMap((channel) => {
    const capture = captureOf(fleet, event, channel, now);
    if (!capture || capture.startsWith('EVENT_')) return [];
    const clip = capture.endsWith('.mp4');
    const name = clip && driveOf(event) % 6 === 2 ? `${stem(capture)}.ts` : capture;
    const storageOnly = driveOf(event) % 6 === 4;
    return { vehicle, channel, at, name, lasts: clip ? EVENT_CLIP_MS : 0, arrives: at, event, storageOnly };
  });
}

export const filesOfEvent = (fleet: Fleet, event: Happening, now: number) =>
  sentFor(fleet, event, now).filter(isThere(fleet, now));

function sentBetween(fleet: Fleet, vehicle: Vehicle, from: number, to: number, now: number) {
  const asked = [...askedOf(fleet).values()].filter((file) => file.vehicle === vehicle);
  const events = cameraEvents(fleet, vehicle, from, Math.min(to, now));
  return { asked, noticed: events.flatMap((event) => sentFor(fleet, event, now)) };
}

/** A unit's folder. */
export function storedFiles(fleet: Fleet, vehicle: Vehicle, now: number): StoredFile[] {
  const { keptFiles } = unitOf(vehicle);
  const from = now - (fleet.vehicles.length > 500 && !keptFiles ? KEPT_OF_THOUSANDS : KEPT);
  const { asked, noticed } = sentBetween(fleet, vehicle, from, now, now);
  return [...noticed.slice(-(keptFiles ?? Infinity)), ...asked].filter(isThere(fleet, now));
}

/** A ".ts" clip is also found under ".mp4". */
export function findFile(world: World, name: string, now: number): StoredFile | undefined {
  const shot = readShot(world, name);
  if (!shot) return undefined;
  // Names tell the second only.
  const { asked, noticed } = sentBetween(shot.fleet, shot.vehicle, shot.at, shot.at + 999, now);
  const named = (file: StoredFile) => file.name === name || file.name.replace(/\.ts$/, '.mp4') === name;
  return [...asked, ...noticed].filter(isThere(shot.fleet, now)).find(named);
}
