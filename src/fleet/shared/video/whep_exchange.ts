/*
 * Opens a peer connection, posts its offer and applies the answer, while `decide` lets a single
 * outcome through: whichever comes first of ready, failure, time limit and stop. `negotiate` runs
 * unawaited beside the connection's events, and both sides work on the same flags. Once ready, a
 * broken connection is reported as lost and no longer as failed. The caller should call `stop`
 * after any outcome, since the DELETE for an open session depends on it.
 */
import { config } from '@/config';
import { direct, RequestFailed, type ApiReply } from '@/core/server/http';
import { text } from '@/core/server/read';
import { failureText } from '@/core/server/replies';
import { webRtc } from '@/platform/web_rtc';
import type { IceServer, MediaStream, PeerConnection } from '@/platform/web_rtc/types';

/**
 * Also the default limit for asking the relay in `whepStart`. The two waits follow each other and
 * each is counted from its own beginning.
 */
export const TIMEOUT_MS = 11_000;
const GATHERING_MS = 2500;
const REPOST_DELAY_MS = 900;
/** The relay has not received the camera's stream yet. */
const NOT_READY = [404, 409, 503];

export interface WhepHandle {
  /** Ends it without a further event. */
  stop(): void;
}

interface ExchangeOptions {
  whepUrl: string;
  iceServers: IceServer[];
  withAudio?: boolean;
  timeoutMs?: number;
  whepAttempts?: number;
  onStream?: (stream: MediaStream) => void;
  onReady?: () => void;
  onFail: (reason: string) => void;
  onLost?: () => void;
  onStill?: (isStill: boolean) => void;
}

/** One receive-only exchange with the relay: an offer by POST, the answer in its reply, a DELETE at the end. */
export function whepPlay(options: ExchangeOptions): WhepHandle {
  const { whepUrl, iceServers, withAudio = true, timeoutMs = TIMEOUT_MS, whepAttempts = 10 } = options;
  let decided = false;
  let stopped = false;
  let isRunning = false;
  // Empty until the POST is answered, and again once the DELETE is sent; `release` does nothing
  // while it is empty.
  let resource = '';
  let peer: PeerConnection | undefined;
  let gathered = () => {};

  // `timer` is declared further down, so nothing may call this before that declaration has run.
  const decide = (tell?: () => void) => {
    if (decided) return;
    decided = true;
    clearTimeout(timer);
    tell?.();
  };
  const fail = (reason: string) =>
    decide(() => {
      // If closing raises a `closed` event, it comes back through `broke` to `fail` and is
      // dropped, because `decided` is set already.
      close(peer);
      options.onFail(reason || 'error');
    });
  const ready = () =>
    decide(() => {
      isRunning = true;
      options.onReady?.();
    });
  const broke = (reason: string) => {
    // Before readiness this is the failure itself. After a loss or a stop the outcome is decided,
    // so `fail` does nothing and `onLost` cannot come twice.
    if (!isRunning || stopped) return fail(reason);
    isRunning = false;
    options.onLost?.();
  };
  /** Until the relay is told, it goes on sending. */
  const release = () => {
    if (!resource) return;
    direct(resource, { method: 'DELETE' }).catch(() => undefined);
    resource = '';
  };
  const timer = setTimeout(() => fail('timeout'), timeoutMs);

  const negotiate = async (connection: PeerConnection) => {
    try {
      await connection.setLocalDescription(await connection.createOffer());
      await gathering(connection);
    } catch (error) {
      return fail(failureText(error, 'offer-error'));
    }
    try {
      const answer = await postOffer(connection.localDescription()?.sdp ?? '');
      if (!answer) return;
      resource = resourceAddress(whepUrl, answer.headers.location);
      // `stop` came while the POST was out and had no address to delete, so the session is ended
      // here.
      if (stopped) return release();
      // Decided but not stopped means that it failed meanwhile, for instance by the time limit;
      // the peer is closed and takes no answer.
      if (!decided) await connection.setRemoteDescription({ type: 'answer', sdp: text(answer.data) });
    } catch (error) {
      fail(failureText(error, 'whep-error'));
    }
  };

  // Waits for the phone's own addresses to be in the offer, as the offer is posted once they are
  // complete or the limit has passed. `stop` also ends the wait through `gathered`.
  const gathering = (connection: PeerConnection) =>
    new Promise<void>((done) => {
      if (connection.iceGatheringState() === 'complete') return done();
      const waited = setTimeout(done, GATHERING_MS);
      gathered = () => {
        clearTimeout(waited);
        done();
      };
    });

  /** Gives nothing when the outcome came first. */
  const postOffer = async (sdp: string): Promise<ApiReply | undefined> => {
    // The first post is not a repost: with `whepAttempts` at 10 there are up to eleven posts, 900
    // ms apart, unless the time limit comes first.
    for (let reposts = 0; !decided; reposts++) {
      try {
        return await direct(whepUrl, {
          method: 'POST',
          headers: { 'Content-Type': 'application/sdp' },
          body: sdp,
          responseType: 'text',
        });
      } catch (error) {
        const status = error instanceof RequestFailed ? error.status : undefined;
        if (status === undefined) throw error;
        if (!NOT_READY.includes(status)) throw new Error(`whep-${status}`);
        if (reposts >= whepAttempts) throw new Error(`whep-notready-${status}`);
      }
      await new Promise((next) => setTimeout(next, REPOST_DELAY_MS));
    }
    return undefined;
  };

  try {
    peer = webRtc.createPeerConnection(iceServers.length ? iceServers : [{ urls: config.stunServer }], {
      onTrack: options.onStream,
      onConnectionState(state) {
        // Stands before `ready`, so the `connected` that makes it ready is not also reported as
        // the end of a stillness.
        if (isRunning) options.onStill?.(state === 'disconnected');
        if (state === 'connected') ready();
        if (state === 'failed' || state === 'closed') broke(`ice-${state}`);
      },
      onIceConnectionState(state) {
        if (state === 'connected' || state === 'completed') ready();
        if (state === 'failed') broke('ice-failed');
      },
      onIceGatheringState(state) {
        if (state === 'complete') gathered();
      },
    });
    peer.receiveOnly('video');
    if (withAudio) peer.receiveOnly('audio');
    void negotiate(peer);
  } catch {
    // This runs before `whepPlay` returns, so `onFail` can come before the caller holds the
    // handle.
    fail('pc-create');
  }

  return {
    stop() {
      stopped = true;
      // Settles the outcome without telling anyone, and must come before `gathered`: the
      // negotiation then wakes up, finds it decided and posts no offer.
      decide();
      gathered();
      release();
      close(peer);
    },
  };
}

function close(peer: PeerConnection | undefined) {
  try {
    peer?.close();
  } catch {
    // It was closed already.
  }
}

/** The answer names the session; it is reached below the address that the offer went to. */
function resourceAddress(whepUrl: string, location: string | undefined) {
  // `/a/session-7/` gives `session-7`; without a usable location the address stays empty and no
  // DELETE is sent.
  const name = location?.split('/').filter(Boolean).pop();
  return name ? `${whepUrl}/${name}` : '';
}
