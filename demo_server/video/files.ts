import type { DemoReply } from '../types';
import { readShot, type Shot } from '../world/captures';
import { EVENT_CLIP_MS, findFile, pathOf, type StoredFile } from '../world/stored_files';
import type { World } from '../world/world';
import { pictures, sounds } from './camera';
import { FILM, GROUP_MS } from './film';
import { mp4File } from './mp4';
import { tsSegment } from './mpeg_ts';
import { playlist, segment } from './playlist';
import { still } from './stills';
import { cameraOf } from './streams';

export const FILE_PATHS = /^\/(static\/users\/captures|medias|media\/db\/n|storage|dashcam\/api\/thumb)\/(.+)$/;

const NOT_FOUND: DemoReply = { status: 404, body: 'No such file' };

/** The pictures and clips of the main server and of the storage servers, and the clips' thumbnails. */
export function mediaFile(world: World, url: URL, range: string | undefined, now: number): DemoReply {
  const [, place, path = ''] = FILE_PATHS.exec(url.pathname) ?? [];
  const name = path.replace(/^.*\//, '');
  const width = Number(url.searchParams.get('w') ?? url.searchParams.get('width'));
  const serve = (shot: Shot, lasts: number) =>
    /\.(png|jpg)$/.test(name) ? picture(shot, width) : inRange(clip(shot, lasts, name), range);

  const rendition = place === 'storage' && /^hls\/(.+)\/(master\.m3u8|\d+\.ts)$/.exec(path);
  if (rendition) return hls(storedAt(world, rendition[1] ?? '', now), name);
  if (place === 'storage' || place === 'dashcam/api/thumb') {
    const file = storedAt(world, path, now);
    if (!file) return NOT_FOUND;
    return place === 'storage' ? serve(file, file.lasts) : picture({ ...file, at: beginning(file) }, 320);
  }
  const file = findFile(world, name, now);
  if (place === 'media/db/n')
    return file && !file.storageOnly && path === `${file.vehicle.imei}/${name}` ? serve(file, file.lasts) : NOT_FOUND;
  // A capture's thumbnail has its name with ".jpg", which no file bears.
  const shot = readShot(world, name);
  return shot ? serve(shot, file?.lasts ?? EVENT_CLIP_MS) : NOT_FOUND;
}

function storedAt(world: World, path: string, now: number) {
  const folder = (of: string) => of.replace(/[^/]*$/, '');
  const file = findFile(world, path.replace(/^.*\//, ''), now);
  return file && folder(pathOf(file)) === folder(path) ? file : undefined;
}

function picture(shot: Shot, width: number): DemoReply {
  const body = still(cameraOf(shot), shot.at, Math.min(Math.max(Math.round(width) || FILM.width, 32), FILM.width));
  return { status: 200, type: 'image/png', headers: { 'Cache-Control': 'max-age=3600' }, body };
}

/** A clip begins with a picture that stands alone. */
const beginning = ({ at }: Shot) => at - (at % GROUP_MS);

function clip(shot: Shot, lasts: number, name: string) {
  const camera = cameraOf(shot);
  const [from, to] = [beginning(shot), beginning(shot) + lasts];
  const [write, type] = name.endsWith('.ts') ? [tsSegment, 'video/mp2t'] : [mp4File, 'video/mp4'];
  return { type, bytes: write(pictures(camera, from, to), sounds(camera, from, to)) };
}

function hls(file: StoredFile | undefined, name: string): DemoReply {
  if (!file?.lasts) return NOT_FOUND;
  if (name.endsWith('.ts')) return segment(cameraOf(file), Number.parseInt(name, 10));
  return playlist(beginning(file) / GROUP_MS, file.lasts / GROUP_MS, true);
}

function inRange({ type, bytes }: { type: string; bytes: Buffer }, range = ''): DemoReply {
  const size = bytes.length;
  const [asked, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? [];
  const start = first || !last ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  if (start > end) return { status: 416, body: '', headers: { 'Content-Range': `bytes */${size}` } };
  const headers = {
    'Accept-Ranges': 'bytes',
    'Content-Length': String(end + 1 - start),
    ...(asked && { 'Content-Range': `bytes ${start}-${end}/${size}` }),
  };
  return { status: asked ? 206 : 200, type, headers, body: bytes.subarray(start, end + 1) };
}
