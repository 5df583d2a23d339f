import { config } from '@/config';
import { direct } from '@/core/server/http';
import { list, record, text, texts } from '@/core/server/read';
import { encodeText } from '@/core/text/encode';
import { webRtc } from '@/platform/web_rtc';
import type { IceServer, MediaStream } from '@/platform/web_rtc/types';

import { TIMEOUT_MS, whepPlay, type WhepHandle } from './whep_exchange';

export interface WhepOptions {
  imei: string;
  channel: number;
  /** Absent or empty for the main relay. */
  server?: string;
  withAudio?: boolean;
  /** Once for each received track. */
  onStream?: (stream: MediaStream) => void;
  onReady?: () => void;
  onFail?: (reason: string) => void;
  /** After `onReady`: the connection has ended, and its last picture would stand there as if it were live. */
  onLost?: () => void;
  /** After `onReady`: nothing arrives for the time being, or it does again. */
  onStill?: (isStill: boolean) => void;
  timeoutMs?: number;
  whepAttempts?: number;
}

/** Set when the relay says that it offers no WebRTC at all; it is not asked again until the application starts anew. */
let whepDisabled = false;

export function whepSupported(): boolean {
  return !whepDisabled && webRtc.isAvailable();
}

/** Receives a live channel from the relay. One outcome follows, `onReady` or `onFail`, unless it is stopped before. */
export function whepStart(options: WhepOptions): WhepHandle {
  const { onFail } = options;
  let stopped = false;
  let exchange: WhepHandle | undefined;
  const fail = (reason: string) => {
    if (reason === 'disabled') whepDisabled = true;
    onFail?.(reason);
  };

  if (whepSupported()) {
    void askRelay(options).then(({ whepUrl, iceServers, reason }) => {
      if (stopped) return;
      if (whepUrl) exchange = whepPlay({ ...options, whepUrl, iceServers, onFail: fail });
      else fail(reason || 'no-whep-url');
    });
  } else {
    onFail?.('no-webrtc');
  }
  return {
    stop() {
      stopped = true;
      exchange?.stop();
    },
  };
}

/** Waits no longer than for the connection: behind a relay that keeps silent, the page must still get its turn. */
async function askRelay({ imei, channel, server, timeoutMs = TIMEOUT_MS }: WhepOptions) {
  const relay = server ? `/video/${encodeText(server)}` : '/video';
  const request = { params: { deviceId: imei, channel }, timeout: timeoutMs };
  const reply = await direct(`${relay}/api/webrtc`, request).catch(() => undefined);
  const { whepUrl, iceServers, reason } = record(reply?.data);
  const address = text(whepUrl);
  return {
    whepUrl: address.startsWith('/') ? config.mainServer + address : address,
    iceServers: list(iceServers)
      .map(readIceServer)
      .filter((one) => one.urls.length > 0),
    reason: text(reason),
  };
}

function readIceServer(value: unknown): IceServer {
  const { urls, username, credential } = record(value);
  return {
    urls: typeof urls === 'string' ? urls : texts(urls),
    ...(username !== undefined && { username: text(username), credential: text(credential) }),
  };
}
