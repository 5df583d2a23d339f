import { config } from '@/config';
import type { StreamReadyEvent } from '@/core/socket/socket_events';
import type { StreamReply } from '@/fleet/api/cameras';

import { relayUrls, resolveStreamFromRegistry } from '../api/relay';
import { isTaken } from '../frame/unit_status';

const REGISTRY_EVERY = 2000;
const REGISTRY_FOR = 15_000;
const FIRST_ADDRESS_AFTER = 2000;
const ASK_AGAIN_EVERY = 5000;
const ASK_AGAIN_TIMES = 15;

/** The playback for which a stream is searched. After the search has been ended, it hears no more of it. */
export interface Seeker {
  channel: number;
  /** Read at each look: it may become known only after the playback began. */
  imei(): string;
  found(address: string, hasAudio?: boolean): void;
  offline(): void;
  giveUp(): void;
}

export type EndSearch = () => void;

/** A unit that plays a time window begins by itself; the relay then lists its stream. */
export function watchRegistry(seeker: Seeker): EndSearch {
  let isOver = false;
  const deadline = Date.now() + REGISTRY_FOR;
  const poll = setInterval(async () => {
    const stream = await resolveStreamFromRegistry(seeker.imei(), seeker.channel);
    if (isOver) return;
    if (stream) seeker.found(stream.flv, stream.audioCodec !== null);
    else if (Date.now() >= deadline) seeker.giveUp();
  }, REGISTRY_EVERY);
  return () => {
    isOver = true;
    clearInterval(poll);
  };
}

/** A unit that plays files by name may miss the request: its address is tried, and it is asked until a picture shows. */
export function keepAsking(seeker: Seeker, server: string, ask: () => Promise<StreamReply>): EndSearch {
  let isOver = false;
  let asked = 0;
  const tryAt = (relay: string) => seeker.found(relayUrls(relay, seeker.channel, seeker.imei()).flv);
  const first = setTimeout(() => tryAt(server), FIRST_ADDRESS_AFTER);
  const poll = setInterval(async () => {
    if (++asked > ASK_AGAIN_TIMES) return seeker.giveUp();
    const reply = await ask().catch(() => undefined);
    if (isOver || !reply) return;
    if (reply.status === 'OFFLINE') seeker.offline();
    else if (isTaken(reply.status)) tryAt(reply.server || server);
  }, ASK_AGAIN_EVERY);
  return () => {
    isOver = true;
    clearTimeout(first);
    clearInterval(poll);
  };
}

/** Where the stream plays that the server announces. `server` is the relay that was named last. */
export function announcedAddress(notice: StreamReadyEvent, server: string) {
  if (notice.flvUrl.startsWith('/')) return config.mainServer + notice.flvUrl;
  return relayUrls(notice.server || server, notice.channel, notice.imei).flv;
}
