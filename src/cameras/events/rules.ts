/*
 * Turns an event's raw label and files into what the card, the sheet and the counters show. The
 * label alone decides category and grade, by two separate word checks, so a category's colour says
 * nothing about whether the event counts as critical. The files yield at most one clip, with an
 * address ready for the player.
 */
import { config } from '@/config';
import { encodeText } from '@/core/text/encode';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import type { CameraEvent } from '@/fleet/api/cameras';

import { segmentsOf } from '../api/media';
import { hasWord, isCritical } from '../api/severity';
import { CAMERA_COLORS } from '../kit';

export interface EventMeta {
  icon: GlyphName;
  color: string;
}

/** The first row with a word of the label decides. */
const CATEGORIES: readonly (readonly [words: readonly string[], icon: GlyphName, color: string])[] = [
  [['collision'], 'car_crash', TONES.red],
  [['impact'], 'carimpact', TONES.red],
  [['franchissement', 'lane'], 'a-suddenlanechange', TONES.orange],
  [['distance'], 'distance', TONES.amber],
  [['pieton', 'pedestrian'], 'man', TONES.darkRed],
  [['rollover'], 'rollover', TONES.red],
  [['angle'], 'a-angleabnormal', TONES.orange],
  [['fatigue', 'drowsy'], 'eyes', TONES.violet],
  [['yawn'], 'eyes', '#a855f7'],
  [['distraction', 'looking'], 'binocular', '#ec4899'],
  [['telephone', 'phone'], 'mobile3', TONES.red],
  [['cigarette', 'smoking'], 'drink', TONES.orange],
  [['baisse', 'eyes closed', 'closed'], 'hides', '#6366f1'],
  [['visage', 'no face', 'face'], 'noface', TONES.gray],
  [['seatbelt', 'ceinture'], 'seatbelt', TONES.amber],
  [['vibration'], 'warning', TONES.amber],
  [['overspeed', 'survitesse', 'speed'], 'speedometer', TONES.red],
];

/**
 * The order of the rows matters: "Pedestrian collision" is a collision, as that row stands first.
 * If no row matches, the empty list leaves both defaults in force, so an empty label gets the
 * warning icon.
 */
export function getEventMeta(label: string): EventMeta {
  const [, icon = 'warning', color = CAMERA_COLORS.events] = CATEGORIES.find(([words]) => hasWord(label, words)) ?? [];
  return { icon, color };
}

export const labelOf = ({ event }: CameraEvent) => event || 'Evenement';

/**
 * `withMedia` counts events, not files, and a picture is enough.
 */
export const countEvents = (events: readonly CameraEvent[]) => ({
  all: events.length,
  critical: events.filter(({ event }) => isCritical(event)).length,
  withMedia: events.filter(({ files }) => files.length > 0).length,
});

export interface Clip {
  name: string;
  address: string;
}

/**
 * Takes the first video and ignores pictures. The name is handed on unchanged for display; only
 * the address is encoded.
 */
export function clipOf({ files }: Pick<CameraEvent, 'files'>): Clip | undefined {
  const video = files.find(({ type }) => type === 'video');
  if (!video) return undefined;
  // File names come from the units: none may lead out of the folder, or add to the address.
  const segments = segmentsOf(video.file).filter((segment) => segment !== '.' && segment !== '..');
  // The event's own URL wins over the file name. The built path begins with a slash, so the next
  // line puts the main server before it, as it does for a URL that is only a path: "2025/a b.mp4"
  // ends in "/medias/2025/a%20b.mp4".
  const address = video.url || `/medias/${segments.map(encodeText).join('/')}`;
  return { name: video.file, address: address.startsWith('/') ? config.mainServer + address : address };
}
