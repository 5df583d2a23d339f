import type { IncomingMessage, ServerResponse } from 'node:http';

import type { Demo } from '../types';
import { readRequest, send } from '../web/http';
import { cameraOf, isReceived, streamAt } from './streams';
import { startStun } from './stun';
import { answerOffer, endSession } from './whep';

let stun: Promise<number> | undefined;

/**
 * Live pictures over WebRTC: "/video/api/webrtc" tells where a camera's offer goes, and there it is answered (WHEP).
 * DEMO_WEBRTC=off makes a relay that has none.
 */
export async function relay(
  { world }: Demo,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
): Promise<void> {
  if (path.endsWith('/api/webrtc')) {
    if (process.env.DEMO_WEBRTC === 'off') return send(response, { status: 200, body: { reason: 'disabled' } });
    const [imei, channel] = ['deviceId', 'channel'].map((name) => url.searchParams.get(name));
    // By number: a browser would also ask the name's other address, where nobody answers.
    const host = url.hostname === 'localhost' ? '127.0.0.1' : url.hostname;
    const iceServers = [{ urls: `stun:${host}:${await (stun ??= startStun())}` }];
    return send(response, { status: 200, body: { whepUrl: `/video/api/whep/${channel}/${imei}`, iceServers } });
  }
  const [, channel, imei = '', session] = /^\/video\/api\/whep\/(\d+)\/(\d+)(?:\/([\w-]+))?$/.exec(path) ?? [];
  if (request.method === 'DELETE') return send(response, { status: endSession(session ?? '') ? 200 : 404, body: '' });
  if (!channel || request.method !== 'POST') return send(response, { status: 400, body: 'An offer is posted here' });
  const stream = streamAt(world, imei, Number(channel), Date.now());
  if (!stream) return send(response, { status: 404, body: 'The stream is not ready' });
  const { body = '' } = await readRequest(request, url);
  const answer = await answerOffer(cameraOf(stream), body, () => isReceived(world, stream, Date.now()));
  const headers = { Location: `${path}/${answer.id}` };
  send(response, { status: 201, type: 'application/sdp', body: answer.sdp, headers });
}
