/** The main server's video relay: which streams it carries, and where they are played. */
import { config } from '@/config';
import { direct } from '@/core/server/http';
import { isRecord, number, record, text, textOrNull, type Row } from '@/core/server/read';
import { encodeText } from '@/core/text/encode';
import { msSince } from '@/core/time/since';

export interface RegistryUrls {
  flv: string;
  hls: string;
  /** The relay's name in those addresses; empty for the main server's own. */
  server: string;
}

export interface ResolvedStream extends RegistryUrls {
  width: number;
  height: number;
  channel: number;
  audioCodec: string | null;
  dar: string | null;
}

interface StreamRegistryEntry extends Omit<ResolvedStream, keyof RegistryUrls> {
  deviceId: string;
  host: string;
  isFed: boolean;
  lastFrameTime: number;
}

/** Four channels that each ask once a second cost one request in this time. */
const FRESH_FOR = 1500;
/** There is one request at a time, so one that hangs would keep every camera from its stream. */
const TIMEOUT = 10_000;
const DEAD_AFTER = 30_000;

let cached: { streams: StreamRegistryEntry[]; at: number } | undefined;
let fetching: Promise<StreamRegistryEntry[]> | undefined;

/** The next lookup asks the relay, unless it can join a request that is out. */
export function invalidateRegistry() {
  cached = undefined;
}

/** Null where the relay has no usable stream of that unit, or can't be asked. Channel 0 stands for any. */
export async function resolveStreamFromRegistry(deviceId: string, channel = 0): Promise<ResolvedStream | null> {
  if (!deviceId) return null;
  const entry = (await fetchStreams()).find(
    (one) =>
      one.deviceId === deviceId &&
      (!channel || !one.channel || one.channel === channel) &&
      one.isFed &&
      // The relay's clock may be ahead of the phone's.
      (!one.lastFrameTime || Date.now() <= one.lastFrameTime + DEAD_AFTER),
  );
  if (!entry) return null;
  const { host, width, height, audioCodec, dar } = entry;
  const found = entry.channel || channel || 1;
  return { ...buildRegistryUrls(host, found, deviceId), width, height, channel: found, audioCodec, dar };
}

function fetchStreams() {
  if (cached && msSince(cached.at) < FRESH_FOR) return cached.streams;
  fetching ??= askRelay().finally(() => (fetching = undefined));
  return fetching;
}

async function askRelay() {
  const reply = await direct('/video/api/streams?federated=true', { timeout: TIMEOUT }).catch(() => undefined);
  if (!reply || typeof reply.data === 'string') return [];
  const listed = Array.isArray(reply.data) ? reply.data : record(reply.data).streams;
  const streams = (typeof listed === 'object' && listed ? Object.values(listed) : []).filter(isRecord).map(readEntry);
  cached = { streams, at: Date.now() };
  return streams;
}

const readEntry = (row: Row): StreamRegistryEntry => ({
  deviceId: text(row.deviceId) || text(row.name),
  channel: number(row.channel),
  isFed: row.fed !== false && row.gotKeyFrame !== false,
  lastFrameTime: number(row.lastFrameTime),
  host: text(row.host),
  width: number(row.width),
  height: number(row.height),
  audioCodec: textOrNull(row.audioCodec),
  dar: textOrNull(row.dar),
});

export function buildRegistryUrls(host: string, channel: number, deviceId: string): RegistryUrls {
  return relayUrls(host === 'local' ? '' : host.replace(`.${config.relayDomain}`, ''), channel, deviceId);
}

/** Where a relay of that name plays a unit's channel; without a name, the main server's own. */
export function relayUrls(server: string, channel: number, imei: string): RegistryUrls {
  const relay = server && `/${encodeText(server)}`;
  const stream = `${config.mainServer}/video${relay}/live/${channel}/${encodeText(imei)}`;
  return { flv: `${stream}.flv`, hls: `${stream}/index.m3u8`, server };
}

/** The main server's own relay is called "local" in some addresses and has no name in others. */
export function isSameStream(one: string, other: string) {
  const plain = (address: string) => address.replace('/video/local/', '/video/');
  return plain(one) === plain(other);
}
