import type { IncomingMessage, ServerResponse } from 'node:http';

import type { Demo } from '../types';
import { send } from '../web/http';
import { readDate } from '../world/clock';
import { hasSound, pictures, sounds, type Camera } from './camera';
import { FILM, GROUP_MS } from './film';
import { flvStart, flvTags } from './flv';
import { mp4File } from './mp4';
import { tsSegment } from './mpeg_ts';
import { nameOfUnit, nameOfVehicle } from './names';
import { relay } from './relay';
import { openUnits } from './streams';

const CLIP_MS = 4 * GROUP_MS;
/** Segments that a playlist names, the newest last. */
const LISTED = 5;
const SEND_EVERY_MS = 100;
/** What may wait for a slow viewer before the line is cut. */
const MOST_WAITING = 4_000_000;

/** Takes over a request for a video stream, a clip or the relay; true when it was one. */
export function videoRoutes(demo: Demo) {
  return (request: IncomingMessage, response: ServerResponse, url: URL): boolean => {
    const path = url.pathname;
    const clip = /^\/static\/users\/captures\/(.*)\.mp4$/.exec(path);
    if (!clip && !path.startsWith('/video/')) return false;
    if (demo.faults.mode === 'dropping') {
      request.socket.destroy();
      return true;
    }
    if (clip) sendClip(demo, clip[1] ?? '', request, response);
    else if (path.includes('/api/w')) relay(demo, path, request, response, url).catch(() => response.destroy());
    else if (path.endsWith('/api/streams')) send(response, { status: 200, body: { streams: registry(demo) } });
    else sendLive(demo, path, response);
    return true;
  };
}

/** "/video/live/CHANNEL/IMEI.flv", "…/IMEI/index.m3u8" and its segments; a relay's name may stand before "live". */
function sendLive(demo: Demo, path: string, response: ServerResponse) {
  const [, channel, imei = '', file] =
    /^\/video\/(?:[^/]+\/)?live\/(\d+)\/(\d+)(\.flv|\/index\.m3u8|\/\d+\.ts)$/.exec(path) ?? [];
  if (!file) return send(response, { status: 404, body: 'No such stream' });
  const camera = { name: nameOfUnit(demo.world, imei), channel: Number(channel) };
  const unit = [...openUnits(demo.world).values()].find(({ vehicle }) => vehicle.imei === imei);
  const clock = () => Date.now() - (unit?.behind ?? 0);
  if (file === '.flv') return sendFlv(demo, camera, clock, response);
  const headers = { 'Cache-Control': 'no-cache' };
  if (file === '/index.m3u8')
    return send(response, { status: 200, type: 'application/vnd.apple.mpegurl', body: playlist(clock()), headers });
  const from = Number.parseInt(file.slice(1), 10) * GROUP_MS;
  const body = tsSegment(pictures(camera, from, from + GROUP_MS), sounds(camera, from, from + GROUP_MS));
  send(response, { status: 200, type: 'video/mp2t', body, headers });
}

/** Begins with the last group of pictures, so that there is something to see at once, and goes on for ever. */
function sendFlv(demo: Demo, camera: Camera, clock: () => number, response: ServerResponse) {
  const start = Math.floor(clock() / GROUP_MS) * GROUP_MS;
  let sent = start;
  const go = () => {
    if (demo.faults.mode === 'dropping' || response.writableLength > MOST_WAITING) return response.destroy();
    // A camera that fails leaves the line open and silent.
    if (demo.faults.mode === 'failing') return;
    const now = clock();
    response.write(flvTags(pictures(camera, sent, now), sounds(camera, sent, now), start));
    sent = now;
  };
  response.writeHead(200, { 'Content-Type': 'video/x-flv', 'Cache-Control': 'no-store' });
  response.write(flvStart(hasSound(camera)));
  go();
  const timer = setInterval(go, SEND_EVERY_MS);
  response.on('close', () => clearInterval(timer));
}

function playlist(now: number): string {
  const next = Math.floor(now / GROUP_MS);
  const segments = Array.from({ length: LISTED }, (_, index) => next - LISTED + index);
  const seconds = GROUP_MS / 1000;
  return [
    '#EXTM3U',
    '#EXT-X-VERSION:3',
    `#EXT-X-TARGETDURATION:${seconds}`,
    `#EXT-X-MEDIA-SEQUENCE:${segments[0]}`,
    ...segments.flatMap((segment) => [`#EXTINF:${seconds.toFixed(3)},`, `${segment}.ts`]),
    '',
  ].join('\n');
}

/** What the relay receives at this moment. */
function registry({ world }: Demo) {
  const now = Date.now();
  const ready = [...openUnits(world).values()].filter((unit) => unit.ready <= now);
  return ready.flatMap(({ vehicle }) =>
    Array.from({ length: vehicle.cameras }, (_, index) => ({
      deviceId: vehicle.imei,
      channel: index + 1,
      gotKeyFrame: true,
      lastFrameTime: now,
      host: 'local',
      width: FILM.width,
      height: FILM.height,
      ...(hasSound({ name: '', channel: index + 1 }) && { audioCodec: 'aac' }),
    })),
  );
}

/** A clip's name tells when, by which vehicle and by which camera it was taken. */
function sendClip({ world }: Demo, name: string, request: IncomingMessage, response: ServerResponse) {
  const [, day, hour, minute, second, vehicle = '', channel] =
    /(\d{4}-\d\d-\d\d)_(\d\d)-(\d\d)-(\d\d)_(\d+)-(\d+)$/.exec(name) ?? [];
  const taken = readDate(day, `${hour}:${minute}:${second}`) || 0;
  const from = Math.floor(taken / GROUP_MS) * GROUP_MS;
  const camera = { name: nameOfVehicle(world, Number(vehicle)), channel: Number(channel ?? 1) };
  const file = mp4File(pictures(camera, from, from + CLIP_MS), sounds(camera, from, from + CLIP_MS));
  const [, first = '0', last] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
  const end = Math.min(Number(last || file.length - 1), file.length - 1);
  const part = file.subarray(Number(first), end + 1);
  send(response, {
    status: last === undefined ? 200 : 206,
    type: 'video/mp4',
    body: part,
    headers: {
      'Accept-Ranges': 'bytes',
      'Content-Length': String(part.length),
      ...(last !== undefined && { 'Content-Range': `bytes ${first}-${end}/${file.length}` }),
    },
  });
}
