import { dateText } from '../world/clock';
import { captionSlice } from './caption';
import { FILM, GROUP_MS, readFilm, SOUND } from './film';

/** A camera of the demonstration: its picture follows from its name and the clock, so that everybody sees the same. */
export interface Camera {
  name: string;
  channel: number;
}

export interface Picture {
  /** Milliseconds since the epoch. */
  at: number;
  key: boolean;
  slices: Buffer[];
}

export interface SoundPacket {
  at: number;
  bytes: Buffer;
}

/** One camera of a unit has a microphone. */
export const hasSound = ({ channel }: Camera) => channel === 1;

const made = new Map<string, Picture[]>();

/** The pictures of one group; groups are counted since the epoch. */
export function pictureGroup(camera: Camera, group: number): Picture[] {
  const key = `${camera.name}/${camera.channel}/${group}`;
  let pictures = made.get(key);
  if (!pictures) {
    if (made.size > 60) made.clear();
    made.set(key, (pictures = makeGroup(camera, group)));
  }
  return pictures;
}

export const captionOf = ({ name, channel }: Camera, at: number) =>
  `CH${channel} ${name.slice(0, 13).padEnd(13)} ${dateText(at).slice(11)}`;

function makeGroup(camera: Camera, group: number): Picture[] {
  const film = readFilm().pictures;
  // Every camera is somewhere else on the road.
  const first = ((group + camera.channel) * FILM.group) % film.length;
  let before = '';
  return film.slice(first, first + FILM.group).map(([top, ...slices], index) => {
    const at = group * GROUP_MS + (index * 1000) / FILM.rate;
    const text = captionOf(camera, at);
    const caption = captionSlice(top!, text, before);
    before = text;
    return { at, key: index === 0, slices: [caption, ...slices] };
  });
}

export function pictures(camera: Camera, from: number, to: number): Picture[] {
  const found: Picture[] = [];
  for (let group = Math.floor(from / GROUP_MS); group * GROUP_MS < to; group++)
    found.push(...pictureGroup(camera, group).filter(({ at }) => at >= from && at < to));
  return found;
}

export function sounds(camera: Camera, from: number, to: number): SoundPacket[] {
  const { sound } = readFilm();
  const found: SoundPacket[] = [];
  if (!hasSound(camera)) return found;
  for (let packet = Math.ceil(from / SOUND.packetMs); packet * SOUND.packetMs < to; packet++)
    found.push({ at: packet * SOUND.packetMs, bytes: sound[packet % sound.length]! });
  return found;
}
