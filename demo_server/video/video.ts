import type { IncomingMessage, ServerResponse } from 'node:http';

import { isCameraData } from '../answers/camera_servers';
import type { Demo } from '../types';
import { send } from '../web/http';
import { hasSound, pictures, sounds } from './camera';
import { FILE_PATHS, mediaFile } from './files';
import { GROUP_MS } from './film';
import { flvStart, flvTags } from './flv';
import { playlist, segment } from './playlist';
import { relay } from './relay';
import { cameraOf, isReceived, streamAt, type Stream } from './streams';

/** Segments that a live playlist names, the newest last. */
const LISTED = 5;
const SEND_EVERY_MS = 100;
/** What may wait for a slow viewer before the line is cut. */
const MOST_WAITING = 4_000_000;

/** Takes over a request for a video stream, a camera's file or the relay; true when it was one. */
export function videoRoutes(demo: Demo) {
  return (request: IncomingMessage, response: ServerResponse, url: URL): boolean => {
    const path = url.pathname;
    const isFile = FILE_PATHS.test(path);
    if (isCameraData(path) || !(isFile || path.startsWith('/video/'))) return false;
    if (demo.faults.mode === 'dropping') request.socket.destroy();
    else if (isFile) send(response, mediaFile(demo.world, url, request.headers.range, Date.now()));
    else if (path.includes('/api/w')) relay(demo, path, request, response, url).catch(() => response.destroy());
    else sendLive(demo, path, response);
    return true;
  };
}

/** "/video/live/CHANNEL/IMEI.flv", "…/IMEI/index.m3u8" and its segments; a relay's name may stand before "live". */
function sendLive(demo: Demo, path: string, response: ServerResponse) {
  const [, channel, imei = '', file] =
    /^\/video\/(?:[^/]+\/)?live\/(\d+)\/(\d+)(\.flv|\/index\.m3u8|\/\d+\.ts)$/.exec(path) ?? [];
  const stream = streamAt(demo.world, imei, Number(channel), Date.now());
  if (!file || !stream) return send(response, { status: 404, body: 'No such stream' });
  if (file === '.flv') return sendFlv(demo, stream, response);
  if (file === '/index.m3u8') return send(response, playlist(groupOnShow(stream) - LISTED, LISTED, false));
  send(response, segment(cameraOf(stream), Number.parseInt(file.slice(1), 10)));
}

const groupOnShow = ({ behind }: Stream) => Math.floor((Date.now() - behind) / GROUP_MS);

/** Begins with the last group of pictures, so that there is something to see at once, and ends with the stream. */
function sendFlv(demo: Demo, stream: Stream, response: ServerResponse) {
  const camera = cameraOf(stream);
  const start = groupOnShow(stream) * GROUP_MS;
  let sent = start;
  const timer = setInterval(go, SEND_EVERY_MS);
  function go() {
    if (demo.faults.mode === 'dropping' || response.writableLength > MOST_WAITING) return response.destroy();
    if (!isReceived(demo.world, stream, Date.now())) {
      clearInterval(timer);
      return response.end();
    }
    // A camera that fails leaves the line open and silent.
    if (demo.faults.mode === 'failing') return;
    const now = Date.now() - stream.behind;
    response.write(flvTags(pictures(camera, sent, now), sounds(camera, sent, now), start));
    sent = now;
  }
  response.on('close', () => clearInterval(timer));
  response.writeHead(200, { 'Content-Type': 'video/x-flv', 'Cache-Control': 'no-store' });
  response.write(flvStart(hasSound(camera)));
  go();
}
