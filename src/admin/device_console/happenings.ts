import { isKnownAlarm } from './alarm_codes';

/** An alarm of the tracker. */
export interface Happening {
  key: number;
  code: number;
  date: string;
}

/** A photo or a clip that its camera has sent. */
export interface Media {
  key: number;
  kind: 'photo' | 'video';
  file: string;
  date: string;
}

/** Puts a newcomer before the others, of which the `most` newest stay. */
export function withNewest<Item extends { key: number }>(
  items: readonly Item[],
  item: Omit<Item, 'key'>,
  most: number,
) {
  return [{ ...item, key: (items[0]?.key ?? 0) + 1 } as Item, ...items].slice(0, most);
}

export const MOST_HAPPENINGS = 40;

/**
 * A record in alarm may name the alarm. Mostly it only counts how many there are, which is no code; and the socket may
 * have told of the same one just before.
 */
export const isNews = (happenings: readonly Happening[], alm: number) =>
  isKnownAlarm(alm) && happenings[0]?.code !== alm;

/** Events name vehicles by their tags. One that names none is taken for this tracker's, since somebody waits for it. */
export const isAboutTag = (event: { tag: string }, tag: string | undefined) => !event.tag || event.tag === tag;
