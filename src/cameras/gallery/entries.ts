import { inTurns } from '@/core/state/turns';
import { readDate } from '@/core/time/days';
import { fmtDate, fmtTime, TONES } from '@/kit';

import { segmentsOf } from '../api/media';
import type { DashcamEvent, DashcamStorageItem } from '../api/storage';

export interface CameraFileEntry {
  path: string;
  filename: string;
  type: 'video' | 'image' | 'other';
  size: number;
  mtime: string;
  /** When it was taken, in milliseconds, where that can be read: sorting and filtering ask thousands of times. */
  time?: number;
  event?: DashcamEvent;
}

/** The files of a listing, the newest first and those without a date last. */
export async function mapToEntries(items: readonly DashcamStorageItem[]): Promise<CameraFileEntry[]> {
  const entries = await inTurns(items.filter(isFile), toEntry);
  return entries.sort((one, other) => rankOf(other) - rankOf(one));
}

export const isFile = ({ type, path }: DashcamStorageItem) => type === 'file' && path !== '';

const rankOf = ({ time, mtime }: CameraFileEntry) => time ?? (mtime ? -1 : -2);

function toEntry(item: DashcamStorageItem): CameraFileEntry {
  const { path, name, size, mtime, event } = item;
  return { path, filename: name, type: typeOf(item), size, mtime, time: timeInName(name) ?? timeOf(mtime), event };
}

function typeOf({ is_video, is_image, name }: DashcamStorageItem) {
  if (is_video) return 'video';
  if (is_image || /\.(jpe?g|png|webp)$/i.test(name)) return 'image';
  return /\.(mp4|ts|flv|mov|avi|mkv)$/i.test(name) ? 'video' : 'other';
}

const MOMENT = /(?<!\d)(20[2-9]\d)([-_]?)(\d\d)\2(\d\d)[-_]?(\d\d)([-_]?)(\d\d)\6(\d\d)(?!\d)/;

/**
 * Units name their files by when they took them, and a recording may be fetched weeks later. One that has lost its clock
 * begins anew long before 2020.
 */
function timeInName(name: string) {
  const [, year, , month, day, hour, , minute, second] = MOMENT.exec(name) ?? [];
  return readDate(`${year}-${month}-${day} ${hour}:${minute}:${second}`)?.getTime();
}

/** The server's form is not fixed, so the engine may try what our own reader does not know. */
function timeOf(mtime: string) {
  const time = readDate(mtime)?.getTime() ?? Date.parse(mtime);
  return Number.isNaN(time) ? undefined : time;
}

export const titleOf = ({ event, filename }: CameraFileEntry) => event?.event ?? filename;

/** For a narrow card: units begin their names with what all of their files share. */
export const shortTitleOf = ({ event, filename }: CameraFileEntry) =>
  event?.event ??
  filename
    .split('_')
    .slice(-2)
    .join('_')
    .replace(/\.[^.]*$/, '');

export const whenOf = ({ time, mtime }: CameraFileEntry) =>
  time === undefined ? mtime : `${fmtDate(new Date(time))} ${fmtTime(new Date(time))}`;

/** Tells a file from the others of the same event, for a screen reader. */
export const spokenNameOf = (entry: CameraFileEntry) => `${titleOf(entry)} ${whenOf(entry)}`.trim();

export const extractYearMonth = (path: string) => segmentsOf(path).find((part) => /^\d{4}-\d\d$/.test(part)) ?? '';

export const speedOf = ({ event }: CameraFileEntry) =>
  event?.speed && event.speed > 0 ? `${Math.round(event.speed)} km/h` : '';

const KB = 1024;

export function sizeText(bytes: number) {
  if (bytes <= 0) return '';
  if (bytes < KB) return `${bytes} B`;
  if (bytes < KB ** 2) return `${(bytes / KB).toFixed(1)} KB`;
  return bytes < KB ** 3 ? `${(bytes / KB ** 2).toFixed(1)} MB` : `${(bytes / KB ** 3).toFixed(2)} GB`;
}

/** For text on a colour of six digits. */
export function inkOn(color: string) {
  const byte = (start: number) => Number.parseInt(color.slice(start, start + 2), 16);
  return 0.299 * byte(1) + 0.587 * byte(3) + 0.114 * byte(5) > 130 ? '#111827' : TONES.white;
}
