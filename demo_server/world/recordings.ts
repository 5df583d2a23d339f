import { isFitted, unitOf } from './camera_units';
import { dateText, midnight, readDate } from './clock';
import { DAY, dayOf, legsOf, MINUTE, ownTime, realTime } from './days';
import type { Vehicle } from './fleet_types';

export const RECORDING_MS = MINUTE;
const KEPT_DAYS = 6;

/** The midnights of the days that a unit's card holds, today's first. */
export const keptDays = (now: number) => Array.from({ length: KEPT_DAYS }, (_, ago) => midnight(now, -ago));

/** When the finished recordings of a span of time began. Most units record only while they drive. */
export function recordings(vehicle: Vehicle, from: number, to: number, now: number): number[] {
  const first = Math.max(from, Math.min(...keptDays(now)));
  const last = Math.min(to, now - RECORDING_MS + 1);
  const starts: number[] = [];
  const spans = unitOf(vehicle).recordsAlways ? [[first, last] as const] : drives(vehicle, first, last);
  for (const [start, end] of spans)
    for (let at = start - (start % RECORDING_MS); at < Math.min(end, last); at += RECORDING_MS)
      if (at >= first) starts.push(at);
  return starts;
}

function drives(vehicle: Vehicle, from: number, to: number) {
  const found: (readonly [start: number, end: number])[] = [];
  for (let day = dayOf(vehicle, ownTime(vehicle, from)); day <= dayOf(vehicle, to); day++)
    for (const { start, end } of legsOf(vehicle, day)) found.push([realTime(vehicle, start), realTime(vehicle, end)]);
  return found;
}

export const recordingsOfDay = (vehicle: Vehicle, day: number, now: number) =>
  recordings(vehicle, day, midnight(day + 1.5 * DAY), now);

export function recordingName(vehicle: Vehicle, at: number, channel: number) {
  if (unitOf(vehicle).spans) return `${dateText(at)},${dateText(at + RECORDING_MS)},${channel}`;
  return `${dateText(at).replace(/[-: ]/g, '_')}_${String(channel).padStart(2, '0')}.mp4`;
}

/** What a list of names, or one span of time, asks for: those of the recordings that the unit has. */
export function askedRecordings(vehicle: Vehicle, list: string, now: number) {
  const fields = list.split(',');
  const names = fields.flatMap((field) => {
    const [, day = '', time = '', channel] = /^(\d{4}_\d\d_\d\d)_(\d\d_\d\d_\d\d)_(\d+)\.\w+$/.exec(field) ?? [];
    return channel ? { at: readDate(day.replaceAll('_', '-'), time.replaceAll('_', ':')), channel } : [];
  });
  const channel = Number(names[0]?.channel ?? fields[2]);
  const starts = names.length
    ? names.flatMap(({ at }) => recordings(vehicle, at, at + 1, now))
    : recordings(vehicle, readDate(fields[0]), readDate(fields[1]), now);
  return { channel, starts: isFitted(vehicle, channel) ? starts : [] };
}
