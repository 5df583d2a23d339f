import { number, rows, text } from '@/core/server/read';
import { storedRecord } from '@/core/state/stored_record';

import { latitudeWithin, metresApart, type Point } from '../geo/zone_geometry';

export { SIGN_META } from './sign_meta';

/** A road sign or a point of interest that the phone knows, whoever signs in. */
export interface RoadSign extends Point {
  id: string;
  /** A key of `SIGN_META`. */
  type: string;
  /** In km/h. */
  speedLimit?: number;
  /** From 0 to 1. */
  confidence: number;
  confirmed: boolean;
  source: string;
  createdAt: number;
  /** A sign without it stays. */
  expiresAt?: number;
  /** Both in metres. */
  radius: number;
  alertDistance: number;
}

const MOST = 5000;
/** Two signs of one type that stand nearer to each other are one. */
const SAME_WITHIN = 50;

/** Newest first. */
const stored = storedRecord<readonly RoadSign[]>('drive_road_signs', {
  read: (signs) => (Array.isArray(signs) ? readSigns(signs) : undefined),
  missing: [],
  keepsUnreadable: true,
});

const readSigns = (signs: unknown) =>
  rows(signs).flatMap((row): RoadSign[] => {
    const [lat, lng] = [number(row.lat, undefined), number(row.lng, undefined)];
    if (lat === undefined || lng === undefined) return [];
    return [
      {
        ...row,
        id: text(row.id),
        type: text(row.type),
        lat,
        lng,
        speedLimit: number(row.speedLimit, undefined),
        confidence: number(row.confidence),
        confirmed: row.confirmed === true,
        source: text(row.source),
        createdAt: number(row.createdAt),
        expiresAt: number(row.expiresAt, undefined),
        radius: number(row.radius),
        alertDistance: number(row.alertDistance),
      },
    ];
  });

const standing = (signs: readonly RoadSign[]) => {
  const now = Date.now();
  return signs.filter(({ expiresAt }) => !expiresAt || expiresAt > now);
};

/** Those that have not expired, newest first. */
export const loadSigns = async () => standing(await stored.load());

/** Nothing is written when `next` gives the list that it was given. */
export async function saveSigns(next: (signs: readonly RoadSign[]) => readonly RoadSign[]) {
  const before = await loadSigns();
  if (next(before) === before) return;
  await stored.change((signs) => [...next(standing(signs))].sort((a, b) => b.createdAt - a.createdAt).slice(0, MOST));
}

export const newSign = (sign: Omit<RoadSign, 'id'>): RoadSign => ({
  ...sign,
  id: `${Date.now()}-${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`,
});

/** Gives the new sign, also when the same stands there already. */
export async function addSign(sign: Omit<RoadSign, 'id'>): Promise<RoadSign> {
  const added = newSign(sign);
  const isSame = (other: RoadSign) => other.type === added.type && metresApart(other, added) < SAME_WITHIN;
  await saveSigns((signs) => (signs.some(isSame) ? signs : [...signs, added]));
  return added;
}

export const mergeServerSigns = (given: readonly RoadSign[]) =>
  saveSigns((signs) => {
    const known = new Set(signs.map(({ id }) => id));
    const added = given.filter(({ id }) => !known.has(id));
    return added.length ? [...signs, ...added] : signs;
  });

/** Nearest first. All that is asked of most signs is how far north they stand: the list is gone through at each position. */
function signsWithin(metres: number, from: Point, signs: readonly RoadSign[]) {
  const span = latitudeWithin(metres);
  return signs
    .filter(({ lat }) => Math.abs(lat - from.lat) <= span)
    .map((sign) => ({ sign, distance: metresApart(from, sign) }))
    .filter(({ distance }) => distance <= metres)
    .sort((a, b) => a.distance - b.distance);
}

/** The signs that a vehicle comes to, nearest first. The heading is in degrees from north, the speed in km/h. */
export function findApproachingSigns(
  lat: number,
  lng: number,
  heading: number,
  speed: number,
  signs: readonly RoadSign[],
): (RoadSign & { distance: number })[] {
  const here = { lat, lng };
  return signsWithin(Math.max(300, 15 * speed), here, signs)
    .filter(({ sign }) => angleBetween(heading, bearing(here, sign)) < 90)
    .map(({ sign, distance }) => ({ ...sign, distance }));
}

/** Nearest first. */
export const findNearbySigns = (
  lat: number,
  lng: number,
  signs: readonly RoadSign[],
  radius = 2000,
): (RoadSign & { _dist: number })[] =>
  signsWithin(radius, { lat, lng }, signs).map(({ sign, distance }) => ({ ...sign, _dist: distance }));

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Of the way from one point to another as it sets out, in degrees from north. */
function bearing(from: Point, to: Point) {
  const [north, goal, turn] = [from.lat, to.lat, to.lng - from.lng].map(radians) as [number, number, number];
  const east = Math.sin(turn) * Math.cos(goal);
  const ahead = Math.cos(north) * Math.sin(goal) - Math.sin(north) * Math.cos(goal) * Math.cos(turn);
  return (Math.atan2(east, ahead) * 180) / Math.PI;
}

/** The smaller one, whatever turns the two contain. */
function angleBetween(one: number, other: number) {
  const angle = Math.abs(one - other) % 360;
  return Math.min(angle, 360 - angle);
}
