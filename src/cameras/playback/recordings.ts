/** What a unit holds of one channel and one day, and how it is asked for a part of that. */
import type { Called } from '@/core/i18n';
import type { CameraHistoryEntry } from '@/fleet/api/cameras';

export interface Recordings {
  channel: number;
  /** YYYY-MM-DD. */
  day: string;
  fileType: string;
  /** Start times, HH:MM:SS. A recording counts as one minute long. */
  files: readonly string[];
  /** From a request of its own, so it need not agree with `files` in length or order. */
  entries: readonly CameraHistoryEntry[];
}

export interface FileList {
  text: string;
  /** One "start,end,channel" in place of names. */
  isWindow: boolean;
  /** When each of the recordings in it starts. */
  times: readonly string[];
}

const MOST_AT_ONCE = 5;

const two = (value: number) => String(value).padStart(2, '0');

export const timeToFilename = (day: string, time: string, channel: number, fileType: string) =>
  `${day.replace(/-/g, '_')}_${time.replace(/:/g, '_')}_${two(channel)}.${fileType}`;

/** What the unit is to play from that time on; undefined where nothing follows. */
export function fileListFrom(
  { channel, day, fileType, files, entries }: Recordings,
  time: string,
): FileList | undefined {
  const named = entries.filter(({ t, f }) => f && t >= time).slice(0, MOST_AT_ONCE);
  const times = named.length ? named.map(({ t }) => t) : files.filter((start) => start >= time).slice(0, MOST_AT_ONCE);
  const names = named.length
    ? named.map(({ f }) => f)
    : times.map((start) => timeToFilename(day, start, channel, fileType));
  const [first] = names;
  if (first === undefined) return undefined;
  if (!named.length || !first.includes(',')) return { text: names.join(','), isWindow: false, times };
  const [start, firstEnd, ofChannel] = first.split(',');
  const last = names.at(-1)!.split(',');
  const end = last.length === 3 ? last[1] : firstEnd;
  return { text: [start, end, ofChannel || channel].join(','), isWindow: true, times };
}

/** In the list of start times; for a recording that it lacks, the place before. */
export function placeOf({ files }: Recordings, time: string) {
  const place = files.lastIndexOf(time);
  return place < 0 ? files.filter((start) => start < time).length - 1 : place;
}

/** The name by which the unit knows the recording that starts at that time. */
export const fileNameAt = ({ channel, day, fileType, entries }: Recordings, time: string) =>
  entries.find(({ t, f }) => f && t === time)?.f ?? timeToFilename(day, time, channel, fileType);

export const figuresOf = (files: readonly string[]) =>
  [
    { label: 'Files', value: files.length },
    { label: 'Range', value: `${files[0]?.slice(0, 5)} - ${files.at(-1)?.slice(0, 5)}` },
    { label: 'Duration', value: `${Math.floor(files.length / 60)}h${two(files.length % 60)}` },
  ] satisfies readonly (Called & { value: unknown })[];
