import { randomUUID } from 'node:crypto';

import { hasSound, pictures, type Camera } from './camera';
import { GROUP_MS, readFilm } from './film';
import { enginePayload, PCMU, slicePayloads } from './rtp';

const SEND_EVERY_MS = 20;
/** For a viewer that never connects, or leaves without a word. */
const PATIENCE_MS = 20_000;

const sessions = new Map<string, () => void>();

/** Answers a viewer's offer and sends the camera's picture until the viewer leaves or the stream ends. */
export async function answerOffer(camera: Camera, sdp: string, runs: () => boolean) {
  // Loaded when the first viewer comes: the demo server starts without it.
  const { MediaStreamTrack, RTCPeerConnection, RTCRtpCodecParameters, RtpHeader, RtpPacket } = await import('werift');
  const peer = new RTCPeerConnection({
    iceAdditionalHostAddresses: ['127.0.0.1'],
    codecs: {
      video: [
        new RTCRtpCodecParameters({
          mimeType: 'video/H264',
          clockRate: 90_000,
          parameters: 'level-asymmetry-allowed=1;packetization-mode=1;profile-level-id=42e01f',
          rtcpFeedback: [{ type: 'nack' }, { type: 'nack', parameter: 'pli' }],
        }),
      ],
      audio: [new RTCRtpCodecParameters({ mimeType: 'audio/PCMU', clockRate: PCMU.rate, channels: 1, payloadType: 0 })],
    },
  });
  const streamId = randomUUID();
  const tracks = { video: new MediaStreamTrack({ kind: 'video' }), audio: new MediaStreamTrack({ kind: 'audio' }) };
  await peer.setRemoteDescription({ type: 'offer', sdp });
  for (const transceiver of peer.getTransceivers()) {
    const track = transceiver.kind === 'video' ? tracks.video : tracks.audio;
    track.streamId = streamId;
    await transceiver.sender.replaceTrack(track);
    transceiver.setDirection('sendonly');
  }
  await peer.setLocalDescription(await peer.createAnswer());

  const numbers = { video: 0, audio: 0 };
  const put: Put = (kind, payload, timestamp, marker) => {
    const sequenceNumber = numbers[kind]++ & 0xffff;
    const header = new RtpHeader({ sequenceNumber, timestamp: Math.round(timestamp) % 2 ** 32, marker });
    tracks[kind].writeRtp(new RtpPacket(header, payload));
  };

  const id = randomUUID();
  let timer: ReturnType<typeof setInterval> | undefined;
  const end = () => {
    clearInterval(timer);
    clearTimeout(patience);
    sessions.delete(id);
    void peer.close();
  };
  const patience = setTimeout(end, PATIENCE_MS);
  peer.connectionStateChange.subscribe((state) => {
    if (state === 'connected' && !timer) {
      clearTimeout(patience);
      const sendDue = filmFrom(Date.now(), camera, put);
      timer = setInterval(() => (runs() ? sendDue() : end()), SEND_EVERY_MS);
    }
    if (state === 'failed' || state === 'disconnected') end();
  });
  sessions.set(id, end);
  return { id, sdp: peer.localDescription?.sdp ?? '' };
}

/** The viewer left; false when there was none of that name. */
export function endSession(id: string): boolean {
  const end = sessions.get(id);
  end?.();
  return Boolean(end);
}

type Put = (kind: 'video' | 'audio', payload: Buffer, timestamp: number, marker: boolean) => void;

/** Sends what has become due at each call. The film is a little late, so that it begins with a picture that stands alone. */
function filmFrom(now: number, camera: Camera, put: Put) {
  const { sps, pps } = readFilm();
  const late = now % GROUP_MS;
  let sent = now - late;
  return () => {
    const due = Date.now() - late;
    for (const { at, key, slices } of pictures(camera, sent, due)) {
      const payloads = [...(key ? [sps, pps] : []), ...slices].flatMap(slicePayloads);
      payloads.forEach((payload, index) => put('video', payload, at * 90, index === payloads.length - 1));
    }
    const silent = !hasSound(camera);
    for (let at = Math.ceil(sent / PCMU.packetMs) * PCMU.packetMs; at < due && !silent; at += PCMU.packetMs)
      put('audio', enginePayload(at), (at * PCMU.rate) / 1000, false);
    sent = due;
  };
}
