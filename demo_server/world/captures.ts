import { dateText } from './clock';
import type { Happening } from './events';
import { perAccount } from './kept';
import { chance } from './random';
import type { Fleet } from './world';

/** How long a unit takes to send a file that was asked for. */
export const UPLOAD_MS = 15_000;

/** Files that were asked for, with the moment at which they are on the server. */
export const uploadsOf = perAccount(() => new Map<string, number>());

/** The capture of one camera channel for an alarm: on the server already, or still on the unit ("EVENT_…"). */
export function captureOf(fleet: Fleet, { vehicle, at, key, code }: Happening, channel: number, now: number): string {
  if (code < 700 || code > 799 || channel > vehicle.cameras) return '';
  const clip = channel === 1 && chance(key, 71) < 0.4;
  const stamp = dateText(at).replace(/:/g, '-').replace(' ', '_');
  const name = `${stamp}_${vehicle.vindex}-${channel}.${clip ? 'mp4' : 'jpg'}`;
  const there = uploadsOf(fleet).get(`EVENT_${name}`) ?? Infinity;
  return chance(key, channel, 72) < 0.55 || there <= now ? name : `EVENT_${name}`;
}
